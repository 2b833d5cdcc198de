#include "ui/hud/top_frame_ui.h"

#include "data/config/ui.h"
#include "data/enums/resource_type.h"
#include "engine/scene/scene.h"
#include "engine/screens/canvas.h"
#include "fight/dungeon/active_dungeon.h"
#include "player/commands/rewards.h"
#include "player/events/gameplay_events.h"
#include "player/events/player_events.h"
#include "player/game_state.h"
#include "player/profile/boss_hunt_event_utils.h"
#include "player/profile/player.h"
#include "player/rewards/reward.h"
#include "ui/menus/menu_system.h"
#include "view/binder.h"
#include "view/room/room_view.h"

namespace PlayerView {
DEFINE_COMPONENT(TopFrameUI)

using data::ResourceType;

namespace {
// Drawing orders of coins and gems that fly out of a menu. `belowMenus` applies once another menu opens.
constexpr int aboveMenus = 900, belowMenus = 90;

double amountForCounter(const GameLogic::Reward& reward, ResourceType type) {
  return type == ResourceType::Coin && GameLogic::isPaidOutsideCurrentHunt(reward) ? 0 : reward.total(type);
}
}  // namespace

void TopFrameUI::enabled() {
  auto& player = GameLogic::playerEvents();
  on(GameLogic::gameplayEvents().GameplayStateChanged, &TopFrameUI::onStateChanged);
  on(player.TutorialCompleted, &TopFrameUI::onTutorialCompleted);
  on(player.ResourcesGained, &TopFrameUI::onResourcesGained);
  on(player.RewardConsumed, &TopFrameUI::onRewardConsumed);
  on(player.MultikillBonusGranted, &TopFrameUI::onMultikill);
  on(viewEvents().MenuShowStarted, &TopFrameUI::putFlyingCoinsBehindMenu);
}

void TopFrameUI::update() {
  if (!GameLogic::activeRoom()) return;
  const auto menus = Binder::System<MenuSystem>;
  // Update the counters of coins and gems also while a sliding panel is open: the player pays there, and must
  // see how much he has.
  const bool isPanelOnTop = menus && menus->IsInMenu() && isSlidingPanel(menus->topmostActiveMenuType());
  if (menus && (menus->InTransition() || (menus->IsInMenu() && !isPanelOnTop)))
    showPendingGainsLater();
  else if (m_untold.tick(float(clock().unscaledDelta)))
    showPendingGains();
}

void TopFrameUI::hideUntilTaught() {
  const bool knows = GameLogic::player().progress.hasCompletedTutorial("District 1 Introduction");
  CoinRoot->object().setActive(knows);
  DiamondRoot->object().setActive(knows);
  PlayerXpBar->object().setActive(knows);
}

void TopFrameUI::onTutorialCompleted(const std::string&) {
  hideUntilTaught();
  scene().updateNewComponents(*m_topPanel);
}

void TopFrameUI::hideOfflineEarnings() {
  CoinRoot->hideUntilArrived(GameLogic::player().shop.UnshownEarnings.PassiveCoinReward);
  showPendingGainsLater();
}

void TopFrameUI::onStateChanged(GameLogic::GameplayState, GameLogic::GameplayState to) {
  // Remove the coins that still fly to the counter: the prestige takes these, too.
  if (to == GameLogic::GameplayState::RETIREMENT) reset();
}

ResourceCounter* TopFrameUI::counterOf(ResourceType type) const {
  return type == ResourceType::Coin      ? CoinRoot.get()
         : type == ResourceType::Diamond ? DiamondRoot.get()
                                         : nullptr;
}

void TopFrameUI::fly(ResourceType type, double amount, Vector2 from, bool fromMenu, float delay) {
  const auto& flights = fromMenu ? m_menuResourceGainVisualizer : m_gameplayResourceGainVisualizer;
  if (fromMenu) flights->object().findHereOrAbove<Canvas>()->order = aboveMenus;
  if (auto* counter = counterOf(type)) counter->flyToCounter(amount, from, *flights, fromMenu, delay);
}

void TopFrameUI::fly(const std::vector<GameLogic::Reward>& rewards, Vector2 from, bool fromMenu) {
  float delay = 0;
  for (const auto type : {ResourceType::Coin, ResourceType::Diamond}) {
    double sum = 0;
    for (auto& reward : rewards) sum += amountForCounter(reward, type);
    if (sum <= 0) continue;
    fly(type, sum, from, fromMenu, delay);
    delay += App::ConfigUi::HUD_RESOURCE_GAIN_VISUALIZATION_INTERVAL;
  }
}

void TopFrameUI::reset() {
  for (auto& flights : {m_gameplayResourceGainVisualizer, m_menuResourceGainVisualizer})
    flights->emptyAllActiveAnimationResourceChunks();
  for (auto& counter : {CoinRoot, DiamondRoot}) counter->reset();
}

void TopFrameUI::onResourcesGained(const GameLogic::ResourceGain& gain) {
  if (!gain.worldPt || gain.amount <= 0 || !Binder::RoomView) return;
  const Vector3 seen = Binder::RoomView->RoomCamera->MainCamera->toViewport(*gain.worldPt);
  auto* counter = counterOf(gain.type);
  if (seen.z <= 0 || !counter) return;
  counter->hideUntilArrived(gain.amount);
  counter->flyToCounter(gain.amount, {seen.x, seen.y}, *m_gameplayResourceGainVisualizer, false);
}

// Shows the reward's coins, gems and experience in the HUD only after a moment. The player owns them already.
void TopFrameUI::onRewardConsumed(const GameLogic::Reward& reward) {
  for (auto& counter : {CoinRoot, DiamondRoot})
    counter->hideUntilArrived(amountForCounter(reward, counter->Resource));
  if (reward.total(ResourceType::Xp) > 0) m_rankWaits = PlayerXpBar->keepsStill.hold();
  showPendingGainsLater();
}
void TopFrameUI::showPendingGainsLater() { m_untold.set(3); }
void TopFrameUI::showPendingGains() {
  for (auto& counter : {CoinRoot, DiamondRoot}) counter->showHiddenAmount();
  resumeExperience();
}
void TopFrameUI::resumeExperience() { m_rankWaits.release(); }

// Puts coins that still fly from an earlier menu behind the menu that opens, because they would cover its
// texts.
void TopFrameUI::putFlyingCoinsBehindMenu(const MenuPlace&) {
  m_menuResourceGainVisualizer->object().findHereOrAbove<Canvas>()->order = belowMenus;
}

void TopFrameUI::onMultikill(int, double coins) {
  CoinRoot->hideUntilArrived(coins);
  fly(ResourceType::Coin, coins, {0.5f, 0.5f}, false);
}
}  // namespace PlayerView
