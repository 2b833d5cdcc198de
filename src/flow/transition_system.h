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

// How the game goes: from the first picture through districts, bosses, defeats and prestige.
namespace PlayerView {
// Leads from one phase of play to the next, one transition after the other. Rules stand in logic/; here
// stands who enters when, and what is seen and heard meanwhile. Each of the routines reads like its
// storyboard, and holds what it takes (input, camera, defenders), so that every end gives it back.
class TransitionSystem : public Component {
 public:
  TransitionSystem();
  ~TransitionSystem() override;
  bool InCriticalTransition() const { return m_critical.running(); }
  bool InBerserkModeTransition() const { return m_isInBerserkTransition; }
  bool InPrestigeTransition() const { return m_prestige.on(); }
  bool IsPetAuraCeremonyActive() const { return m_petAura.on(); }
  static bool CanTransition();  // nothing lies over the fight that the player must read first

  // ---- one after the other, each as soon as the one before has freed its place
  void enqueueCriticalTransition(Routine<>);
  void enqueueGameStart() { enqueueCriticalTransition(gameStartRoutine()); }
  void enqueueDungeonReload();  // unless it waits for its turn already: a defeat and a rage's end both ask
  void enqueueRevivePrimaryPlayerCharacter(float normalizedHpGain, bool free) {
    enqueueCriticalTransition(reviveRoutine(normalizedHpGain, free));
  }
  void abortActiveTransitions();

  // ---- what the next transition may cut short
  void startHarmlessTransition(Routine<>);
  void stopHarmlessTransition();
  void StartPetAuraCeremony() { startHarmlessTransition(PetAuraCeremony()); }

  void prestige();  // the player begins again; while that goes on, nothing happens
  void playPrestigeScene() { enqueueCriticalTransition(prestigeSceneRoutine()); }  // and no more than that

 private:
  void enabled() override;
  void update() override;
  void onGameStateInitialized();
  void onRoomCompleted(Ref<GameLogic::Room>);
  void onGameplayStateChanged(GameLogic::GameplayState from, GameLogic::GameplayState to);
  void OnBerserkStart();
  void OnBerserkEnd();
  // However long the player takes to read what lies over the fight.
  Routine<> screenIsFree(bool (*isFree)() = CanTransition);
  // The player has begun anew or drunk a potion, and keeps his hands off until that is seen.
  bool isHandsOff() const { return InPrestigeTransition() || m_berserkInput; }
  void freePlace();  // the next transition may begin, though this one may still fade out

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
  void celebrateVictoryOver(GameLogic::Fighter fallen);

  // room_completion.cpp, district_change.cpp
  Routine<> roomCompletionRoutine();
  Routine<> triumph();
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
  Routine<> celebrate();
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
  Token m_isPrestiging;  // from the player's wish to the last step
  bool m_isInBerserkTransition = false;
  bool m_isRageSeen = false;  // the city stands in its light
};
}  // namespace PlayerView
