#pragma once
#include <deque>
#include <functional>
#include <memory>

#include "engine/scene/component.h"
#include "engine/system/token.h"
#include "logic/characters/fighter.h"
#include "logic/dungeon/room.h"
#include "logic/events/combat_events.h"
#include "logic/gameplay/gameplay_state.h"

namespace PlayerView {
// Leads the game from one phase to the next: start, districts, bosses, defeats, prestige. The rules are in
// logic/; the routines here decide who enters when, and what is seen and heard meanwhile. A routine that
// takes something away, such as input or the HUD, holds a Token for it, so that it comes back even if the
// routine is stopped half-way.
class TransitionSystem : public Component {
 public:
  TransitionSystem();
  ~TransitionSystem() override;
  bool InCriticalTransition() const { return m_critical.running(); }
  bool InBerserkModeTransition() const { return m_isInBerserkTransition; }
  bool InPrestigeTransition() const { return m_prestige.on(); }
  bool IsPetAuraCeremonyActive() const { return m_petAura.on(); }
  static bool CanTransition();  // false while a menu, an error or the busy overlay covers the fight

  // ---- Critical transitions: queued, one at a time. allowNextTransition() or the end of one lets the next
  // one start
  void enqueueCriticalTransition(Routine<>);
  void enqueueGameStart() { enqueueCriticalTransition(gameStartRoutine()); }
  void enqueueDungeonReload();  // never a second one: a defeat and the end of a frenzy can both ask for it
  void enqueueRevivePrimaryPlayerCharacter(float normalizedHpGain, bool free) {
    enqueueCriticalTransition(reviveRoutine(normalizedHpGain, free));
  }
  void abortActiveTransitions();

  // ---- Harmless transitions. The next critical one stops them
  void startHarmlessTransition(Routine<>);
  void stopHarmlessTransition();
  void StartPetAuraCeremony() { startHarmlessTransition(PetAuraCeremony()); }

  void prestige();  // starts one, unless one is running
  void playPrestigeScene() { enqueueCriticalTransition(prestigeSceneRoutine()); }  // without a prestige

 private:
  void enabled() override;
  void update() override;
  void onGameStateInitialized();
  void onRoomCompleted(Ref<GameLogic::Room>);
  void onGameplayStateChanged(GameLogic::GameplayState from, GameLogic::GameplayState to);
  void OnBerserkStart();
  void OnBerserkEnd();
  // Waits until nothing covers the fight, however long the player takes to read and close it.
  Routine<> untilScreenIsFree(bool (*isFree)() = CanTransition);
  // Whether input is disabled because the player has asked for a prestige or a frenzy that is yet to be
  // shown.
  bool isInputBlocked() const { return InPrestigeTransition() || m_berserkInput; }
  Routine<> inItsPlace(Routine<> transition);  // runs it, then frees m_critical unless it did so itself
  void allowNextTransition();  // lets the next critical transition start, even if this one still runs on

  // game_start.cpp
  Routine<> gameStartRoutine();
  Routine<> dungeonReloadRoutine(Token waits);
  Routine<> showRage();

  // boss_fight.cpp
  Routine<> bossStartRoutine();
  Routine<> BossIntro();
  Routine<> bossFightRoutine();
  Routine<> BossForfeitRoutine();

  // death_and_revival.cpp
  Routine<> heroDeathRoutine();
  Routine<> reviveRoutine(float normalizedHpGain, bool free);
  void playDefendersCheer(GameLogic::Fighter fallen);

  // room_completion.cpp, district_change.cpp
  Routine<> roomCompletionRoutine();
  Routine<> celebrateVictory();
  Routine<> leaveDistrict(std::function<bool()> isTold);
  Routine<> districtTransitionRoutine();
  Routine<> berserkFloorTransitionRoutine();
  Routine<> PrepareForDistrictTransition(bool animated, bool leavesCity);
  Routine<> TransitionToDistrict(int floor, bool leavesCity);
  Routine<> DistrictToDistrictTransition(int floor);
  Routine<> announceDistrict(int floor);
  Routine<> FinishDistrictTransition();
  Routine<> AnimateMonsterTransitionOut();
  Routine<> AnimateMonsterTransitionIn();

  // prestige.cpp, start_ceremonies.cpp, super_frenzy.cpp
  Routine<> prestigeRoutine();
  Routine<> prestigeSceneRoutine();
  Routine<> playPrestigeCutscene();
  Routine<> startCeremony1Routine();
  Routine<> enterGame(RoutineHandle splash);
  Routine<> startCeremony2Routine();
  Routine<> startPostRetirementRoutine();
  Routine<> PetAuraCeremony();
  Routine<> superFrenzyStartRoutine();
  Routine<> superFrenzyEndRoutine();

  std::deque<Routine<>> m_queuedCriticalTransitions;
  RoutineHandle m_critical, m_harmless, m_curtain;
  Token m_noDefendersCome, m_rageWaits, m_berserkInput;
  std::unique_ptr<class Cutscene> m_defendersCheer;
  Switch m_prestige, m_petAura, m_bossStart, m_reloadWaits;
  Token m_isPrestiging;  // holds m_prestige until prestigeRoutine() takes it over
  bool m_isInBerserkTransition = false;
  bool m_isRageSeen = false;  // the last reload has lit the city for a frenzy
};
}  // namespace PlayerView
