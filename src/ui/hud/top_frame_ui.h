#pragma once
#include "core/timing/manual_timer.h"
#include "ui/hud/resource_counter.h"
#include "ui/hud/xp_bar.h"
#include "view/events.h"

namespace GameLogic {
class Reward;
struct ResourceGain;
enum class GameplayState : int;
}  // namespace GameLogic

namespace PlayerView {
// The top of the HUD: the player's rank, coins and gems. Coins and gems that he gets fly to their counters.
// All positions are shares of the screen.
class TopFrameUI : public Component {
 public:
  Ref<SceneObject> m_topPanel;  // the parent of the counters
  Ref<ResourceCounter> CoinRoot, DiamondRoot;
  Ref<PlayerView::PlayerXpBar> PlayerXpBar;
  // The coins and gems that fly behind the texts of the HUD, and those that fly over menus.
  Ref<ResourceGainVisualizer> m_gameplayResourceGainVisualizer, m_menuResourceGainVisualizer;
  FIELDS(m_topPanel, CoinRoot, DiamondRoot, PlayerXpBar, m_gameplayResourceGainVisualizer,
         m_menuResourceGainVisualizer)

  void fly(data::ResourceType, double amount, Vector2 from, bool fromMenu, float delay = 0);
  void fly(const std::vector<GameLogic::Reward>&, Vector2 from, bool fromMenu);
  void reset();
  void resumeExperience();
  // Hides coins, gems and experience until the first lesson is done.
  void hideUntilTaught();
  // Leaves the coins that the player has earned while he was away out of the counter: a screen shows them
  // first.
  void hideOfflineEarnings();

 private:
  void enabled() override;
  void update() override;
  void onStateChanged(GameLogic::GameplayState from, GameLogic::GameplayState to);
  void onTutorialCompleted(const std::string&);
  void onResourcesGained(const GameLogic::ResourceGain&);
  void onRewardConsumed(const GameLogic::Reward&);
  void onMultikill(int killCount, double coins);
  void putFlyingCoinsBehindMenu(const MenuPlace&);
  ResourceCounter* counterOf(data::ResourceType) const;
  void showPendingGainsLater();
  void showPendingGains();

  // Until this timer ends, the counters of coins, gems and experience leave out what the player has just won.
  ManualTimer m_untold;
  Token m_rankWaits;
  COMPONENT(TopFrameUI)
};
}  // namespace PlayerView
