#pragma once
#include "logic/rewards/reward.h"
#include "ui/menus/menu.h"

namespace PlayerView {
namespace menus {
struct GameBonus {
  data::AdCategory category{};  // CoinBonus: free
  GameLogic::Reward reward;
};
}  // namespace menus

// A gift, for which the player watches a video. Where none is known it is a few coins, for nothing.
void openGameBonus(data::AdCategory, const std::string& rewardId, const std::string& monsterId);

// Whoever does not want to watch gets a few coins instead, but for what a store offers.
class GameBonusContent : public MenuContent {
 public:
  Ref<Text> DescriptionText, MainText, CloseText;
  Ref<SceneObject> RewardDisplays;  // cells, as many as there can be prizes
  FIELDS(DescriptionText, MainText, CloseText, RewardDisplays)

  void onPreShow(const std::any&) override;
  std::string title() const override;
  bool onCloseButtonClicked() override { return decline(), true; }
  bool onBackgroundOverlayClicked() override { return true; }
  bool onBackButtonClicked() override { return decline(), true; }
  void accept();
  void decline();

 private:
  bool leave();
  menus::GameBonus m_shown;
  CALLS(accept, decline)
  COMPONENT(GameBonusContent)
};
}  // namespace PlayerView
