#pragma once
#include <deque>
#include <string>
#include <utility>

#include "engine/scene/component.h"
#include "engine/system/token.h"
#include "fight/dungeon/room.h"
#include "fight/events/combat_events.h"
#include "player/characters/fighter.h"
#include "player/events/gameplay_state.h"

namespace PlayerView {
// Leads the game from one phase to the next: start, districts, bosses, defeats, prestige.
//
// A routine that disables input or hides the HUD holds a Token meanwhile. Input and HUD then come back even
// if the routine is stopped half-way.
class TransitionSystem : public Component {
 public:
  bool InCriticalTransition() const { return m_critical.running(); }
  bool InBerserkModeTransition() const { return m_isInBerserkTransition; }
  bool InPrestigeTransition() const { return m_prestige.on(); }
  bool IsPetAuraCeremonyActive() const { return m_petAura.on(); }
  static bool CanTransition();  // false while a menu, an error or the busy overlay covers the fight

  // ---- Critical transitions, which wait in a queue
  void enqueueCriticalTransition(Routine<>);
  void enqueueGameStart() { enqueueCriticalTransition(gameStartRoutine()); }
  // Restarts the district. Does nothing if a restart is already queued.
  void enqueueDungeonReload();
  void enqueueRevivePrimaryPlayerCharacter(float normalizedHpGain, bool free) {
    enqueueCriticalTransition(reviveRoutine(normalizedHpGain, free));
  }
  void abortActiveTransitions();

  // ---- Harmless transitions may be cut short: they stop when a critical transition begins
  void startHarmlessTransition(Routine<> interruptibleTransition);
  void stopHarmlessTransition();
  // So far, only a developers' command starts this ceremony.
  void StartPetAuraCeremony() { startHarmlessTransition(PetAuraCeremony()); }

  // ---- Prestige
  void prestige();  // starts a prestige, unless one is running
  // Shows only the cutscene of a prestige, for developers.
  void previewPrestigeCutscene() { enqueueCriticalTransition(prestigeCutscenePreviewRoutine()); }

 private:
  // ---- Start and end of transitions
  void enabled() override;
  void update() override;
  void onGameStateInitialized();
  void onRoomCompleted(Ref<GameLogic::Room>);
  void onGameplayStateChanged(GameLogic::GameplayState from, GameLogic::GameplayState to);
  void OnBerserkStart();
  void OnBerserkEnd();
  // Waits until `isFree` returns true. Meanwhile, closes open menus if the player cannot close them himself.
  // After 5 s, logs once what covers the screen; `transition` is the name that the log shows.
  Routine<> untilScreenIsFree(bool (*isFree)() = CanTransition,
                              std::string transition = "PrepareForDistrictTransition");
  // False in a prestige and while a frenzy starts, because both disable input.
  bool canPlayerCloseMenus() const { return !InPrestigeTransition() && !m_berserkInput; }
  // Runs a transition. The next one in the queue waits until this transition ends or calls endCriticalPart().
  Routine<> runCriticalTransition(Routine<> transition);
  // Lets everything go on that waits for this transition: the next transition, new defenders and the time of
  // a frenzy.
  void endCriticalPart();

  // ---- Defined in game_start.cpp
  Routine<> gameStartRoutine();
  Routine<> dungeonReloadRoutine(Token releasedWhenReloadStarts);
  Routine<> playFrenzyCutscene();

  // ---- Defined in boss_fight.cpp
  Routine<> bossStartRoutine();
  Routine<> bossFightRoutine();
  Routine<> BossForfeitRoutine();

  // ---- Defined in death_and_revival.cpp
  Routine<> heroDeathRoutine();
  Routine<> reviveRoutine(float normalizedHpGain, bool free);

  // ---- Defined in room_completion.cpp and district_change.cpp
  Routine<> roomCompletionRoutine();
  Routine<> districtTransitionRoutine();
  Routine<> berserkFloorTransitionRoutine();
  Routine<> PrepareForDistrictTransition(bool animated);
  Routine<> TransitionToDistrict(int floor);
  Routine<> DistrictToDistrictTransition(int floor);
  Routine<> FinishDistrictTransition();
  Routine<> AnimateMonsterTransitionOut();
  Routine<> AnimateMonsterTransitionIn();

  // ---- Defined in prestige.cpp, start_ceremonies.cpp and super_frenzy.cpp
  Routine<> prestigeRoutine();
  Routine<> prestigeCutscenePreviewRoutine();
  Routine<> playPrestigeCutscene();
  Routine<> startCeremony1Routine();
  Routine<> bringInMonsterAndPet(RoutineHandle splash);
  Routine<> startCeremony2Routine();
  Routine<> startPostRetirementRoutine();
  Routine<> PetAuraCeremony();
  Routine<> superFrenzyStartRoutine();
  Routine<> superFrenzyEndRoutine();

  // ---- Data of all transitions
  std::deque<Routine<>> m_queuedCriticalTransitions;
  RoutineHandle m_critical, m_harmless, m_curtain;
  Token m_noDefendersCome, m_rageWaits, m_berserkInput;
  Switch m_prestige, m_petAura, m_bossStart, m_reloadWaits;
  // Keeps InPrestigeTransition() true. prestigeRoutine() takes this token over, and holds it until the
  // prestige ends.
  Token m_isPrestiging;
  bool m_isInBerserkTransition = false;
};
}  // namespace PlayerView
