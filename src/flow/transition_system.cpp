#include "flow/transition_system.h"

#include "core/root/load_step.h"
#include "data/enums/menu_type.h"
#include "engine/formats/text.h"
#include "engine/scene/scene.h"
#include "engine/system/log.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/events/flow_events.h"
#include "online/server_error_popup.h"
#include "player/binder.h"
#include "player/events/gameplay_events.h"
#include "player/gameplay_holds.h"
#include "player/profile/player.h"
#include "ui/hud/dungeon_hud.h"
#include "ui/menus/input_system.h"
#include "ui/menus/menu.h"
#include "ui/menus/menu_system.h"
#include "view/binder.h"
#include "view/events.h"

namespace PlayerView {
void TransitionSystem::enabled() {
  using namespace GameLogic;
  on(gameplayEvents().GameStateInitialized, &TransitionSystem::onGameStateInitialized);
  on(gameplayEvents().RoomCompleted, &TransitionSystem::onRoomCompleted);
  on(gameplayEvents().GameplayStateChanged, &TransitionSystem::onGameplayStateChanged);
  on(gameplayEvents().BerserkEnd, &TransitionSystem::OnBerserkEnd);
  on(gameplayEvents().BerserkStart, &TransitionSystem::OnBerserkStart);
  on(flowEvents().DungeonReloadRequested, &TransitionSystem::enqueueDungeonReload);
}

// Whether a transition can begin, because nothing hides the fight from the player.
bool TransitionSystem::CanTransition() {
  using enum data::MenuType;
  if (online::serverErrorPopup().IsOpen() || online::busyOverlay().on()) return false;
  const auto menus = Binder::System<MenuSystem>;
  if (!menus) return true;
  if (menus->InTransition()) return false;
  const auto top = menus->topmostActiveMenuType();
  if (top == SlidingInventoryMenu)
    return menus->topmostActiveMenu()->activeContentType() == data::MenuContentType::SquadBuffsContent;
  return top == NONE || top == SpeechBubble || isSlidingPanel(top);
}

namespace {
// Logs what may cover the fight while `transition` waits for a free screen.
void reportBusyScreen(const std::string& transition) {
  const auto menus = Binder::System<MenuSystem>;
  // MenuSystem::InTransition() is true also between two menus.
  const bool moves = menus && menus->InTransition();
  logWarning(
      StringUtils::Format("CouldNotTransitionException: {0} | ServerError: {1}, Darkenator: {2}, "
                          "InTransition: {3}, InTransitionBetweenMenus: {4}, MenuType: {5}",
                          transition, online::serverErrorPopup().IsOpen(), online::busyOverlay().on(), moves,
                          moves, nameOf(menus ? menus->topmostActiveMenuType() : data::MenuType::NONE)));
}
}  // namespace

Routine<> TransitionSystem::untilScreenIsFree(bool (*isFree)(), std::string transition) {
  double since = clock().unscaledTime;
  while (!isFree()) {
    const auto menus = Binder::System<MenuSystem>;
    // Close open menus: while input is disabled, the player cannot close them himself.
    if (!canPlayerCloseMenus() && menus->IsInMenu()) co_await menus->instantCloseAllMenus();
    if (clock().unscaledTime - since > 5) {
      since = std::numeric_limits<double>::infinity();
      reportBusyScreen(transition);
    }
    co_await nextFrame();
  }
}

// ---- Transitions: critical ones wait for each other in a queue, harmless ones start at once

void TransitionSystem::enqueueCriticalTransition(Routine<> transition) {
  m_queuedCriticalTransitions.push_back(std::move(transition));
}

void TransitionSystem::update() {
  if (InCriticalTransition()) return;
  endCriticalPart();  // needed if the last transition failed before it could call endCriticalPart()
  if (m_queuedCriticalTransitions.empty()) return;
  stopHarmlessTransition();
  Routine<> next = std::move(m_queuedCriticalTransitions.front());
  m_queuedCriticalTransitions.pop_front();
  m_noDefendersCome = GameLogic::gameplayHolds().transition.hold();
  m_rageWaits = GameLogic::gameplayHolds().rageMustWait.hold();
  start(m_critical, runCriticalTransition(std::move(next)));
}

// Runs the transition, and then lets the next one start.
Routine<> TransitionSystem::runCriticalTransition(Routine<> transition) {
  co_await std::move(transition);
  // Do nothing if the transition itself has already called endCriticalPart(): a second call could let two
  // transitions run at once.
  if (m_critical == scene().routines.current()) endCriticalPart();
}

void TransitionSystem::endCriticalPart() {
  m_critical = {};
  m_noDefendersCome.release();
  m_rageWaits.release();
}

// Stops the running transition and removes the queued ones: they belong to the district that the player
// leaves.
void TransitionSystem::abortActiveTransitions() {
  m_queuedCriticalTransitions.clear();
  m_critical.stop();
  endCriticalPart();
  stopHarmlessTransition();
}

void TransitionSystem::startHarmlessTransition(Routine<> interruptibleTransition) {
  start(m_harmless, std::move(interruptibleTransition));
}
void TransitionSystem::stopHarmlessTransition() { m_harmless.stop(); }

// ---- Events that start transitions

void TransitionSystem::onGameStateInitialized() {
  // This step has nothing to do: menus are created when they are first opened.
  App::SetLoadStep(App::LoadStep::MenuSystemInitialisation);
  App::SetLoadStep(App::LoadStep::SignalGameStart);
  enqueueGameStart();
}

void TransitionSystem::onGameplayStateChanged(GameLogic::GameplayState, GameLogic::GameplayState to) {
  using enum GameLogic::GameplayState;
  switch (to) {
    case BOSS_START: return enqueueCriticalTransition(bossStartRoutine());
    case BOSS_FIGHT: return enqueueCriticalTransition(bossFightRoutine());
    case SUPER_FRENZY_START: return enqueueCriticalTransition(superFrenzyStartRoutine());
    case SUPER_FRENZY_END: return enqueueCriticalTransition(superFrenzyEndRoutine());
    default: break;
  }
  if (GameLogic::activeRun()->isTutorialDungeon()) return;
  switch (to) {
    case START_POST_RETIREMENT: return enqueueCriticalTransition(startPostRetirementRoutine());
    case START_CEREMONY_STEP1: return enqueueCriticalTransition(startCeremony1Routine());
    case START_CEREMONY_STEP2: return enqueueCriticalTransition(startCeremony2Routine());
    default: break;
  }
}

void TransitionSystem::onRoomCompleted(Ref<GameLogic::Room> room) {
  using enum GameLogic::RoomEndCondition;
  switch (room->EndCondition) {
    case FAIL: return enqueueCriticalTransition(heroDeathRoutine());
    case BOSS_FORFEIT: return enqueueCriticalTransition(BossForfeitRoutine());
    case NORMAL_COMPLETION:
    case BERSERK_COMPLETION: return enqueueCriticalTransition(roomCompletionRoutine());
  }
}

// Disables input when a frenzy begins. Soon after, dungeonReloadRoutine() starts and disables input itself.
void TransitionSystem::OnBerserkStart() {
  m_isInBerserkTransition = true;
  m_berserkInput = Binder::System<InputSystem>->disable(InputSystem::Layer::GameplayTransition);
}

// If a prestige has waited for the end of the frenzy, starts it now.
void TransitionSystem::OnBerserkEnd() {
  if (InPrestigeTransition()) enqueueCriticalTransition(prestigeRoutine());
}
}  // namespace PlayerView
