#include "flow/transition_system.h"

#include "core/root/load_step.h"
#include "engine/scene/scene.h"
#include "engine/system/log.h"
#include "logic/binder.h"
#include "logic/dungeon/active_dungeon.h"
#include "logic/events/flow_events.h"
#include "logic/events/gameplay_events.h"
#include "logic/player/player.h"
#include "logic/stage.h"
#include "online/server_error_popup.h"
#include "ui/hud/dungeon_hud.h"
#include "ui/menus/input_system.h"
#include "ui/menus/menu.h"
#include "ui/menus/menu_system.h"
#include "view/binder.h"
#include "view/cutscenes/cutscene.h"
#include "view/events.h"

namespace PlayerView {
TransitionSystem::TransitionSystem() = default;
TransitionSystem::~TransitionSystem() = default;

void TransitionSystem::enabled() {
  using namespace GameLogic;
  on(gameplayEvents().GameStateInitialized, &TransitionSystem::onGameStateInitialized);
  on(gameplayEvents().RoomCompleted, &TransitionSystem::onRoomCompleted);
  on(gameplayEvents().GameplayStateChanged, &TransitionSystem::onGameplayStateChanged);
  on(gameplayEvents().BerserkEnd, &TransitionSystem::OnBerserkEnd);
  on(gameplayEvents().BerserkStart, &TransitionSystem::OnBerserkStart);
  on(flowEvents().DungeonReloadWanted, &TransitionSystem::enqueueDungeonReload);
}

// The way on is seen over a panel that slides in below the fight, and over what somebody says.
bool TransitionSystem::CanTransition() {
  using enum data::MenuType;
  if (online::serverErrorPopup().IsOpen() || online::requestDarkenator().on()) return false;
  const auto menus = Binder::System<MenuSystem>;
  if (!menus) return true;
  if (menus->InTransition()) return false;
  const auto top = menus->topmostActiveMenuType();
  if (top == SlidingInventoryMenu)
    return menus->topmostActiveMenu()->activeContentType() == data::MenuContentType::SquadBuffsContent;
  return top == NONE || top == SpeechBubble || isSliding(top);
}

Routine<> TransitionSystem::screenIsFree(bool (*isFree)()) {
  double since = clock().unscaledTime;
  while (!isFree()) {
    const auto menus = Binder::System<MenuSystem>;
    // What was opened meanwhile he could never close.
    if (isHandsOff() && menus->IsInMenu()) co_await menus->instantCloseAllMenus();
    if (menus && menus->IsInMenu()) since = clock().unscaledTime;  // he reads, and will close it
    if (clock().unscaledTime - since > 5) {
      since = std::numeric_limits<double>::infinity();
      logWarning("a transition waits for what lies over the fight");
    }
    co_await nextFrame();
  }
}

// ---- one after the other

void TransitionSystem::enqueueCriticalTransition(Routine<> transition) {
  m_queuedCriticalTransitions.push_back(std::move(transition));
}

void TransitionSystem::update() {
  if (InCriticalTransition()) return;
  freePlace();  // also when one has failed
  if (m_queuedCriticalTransitions.empty()) return;
  stopHarmlessTransition();
  Routine<> next = std::move(m_queuedCriticalTransitions.front());
  m_queuedCriticalTransitions.pop_front();
  m_noDefendersCome = GameLogic::stage().transition.hold();
  m_rageWaits = GameLogic::stage().rageMustWait.hold();
  start(m_critical, std::move(next));
}

void TransitionSystem::freePlace() {
  m_critical = {};
  m_noDefendersCome.release();
  m_rageWaits.release();
}

// Those that wait belong to the same district.
void TransitionSystem::abortActiveTransitions() {
  m_queuedCriticalTransitions.clear();
  m_critical.stop();
  m_defendersCheer.reset();
  freePlace();
  stopHarmlessTransition();
}

void TransitionSystem::startHarmlessTransition(Routine<> transition) {
  start(m_harmless, std::move(transition));
}
void TransitionSystem::stopHarmlessTransition() { m_harmless.stop(); }

// ---- what leads where

// Menus are made when they are first opened, so their step is over at once.
void TransitionSystem::onGameStateInitialized() {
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

// The player keeps his hands off until the transition that follows has begun.
void TransitionSystem::OnBerserkStart() {
  m_isInBerserkTransition = true;
  m_berserkInput = Binder::System<InputSystem>->disable(InputSystem::Layer::GameplayTransition);
}

// A prestige has waited for it.
void TransitionSystem::OnBerserkEnd() {
  if (InPrestigeTransition()) enqueueCriticalTransition(prestigeRoutine());
}
}  // namespace PlayerView
