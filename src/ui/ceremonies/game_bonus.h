#pragma once
#include "logic/rewards/reward.h"
#include "ui/menus/menu.h"
#include "ui/openings/ceremonies.h"

namespace PlayerView {
// A gift, for which the player watches a video. Where none is known it is a few coins, for nothing.
void openGameBonus(data::AdCategory, const std::string& rewardId, const std::string& monsterId);

// Whoever does not want to watch gets a few coins instead, but for what a store offers.
class GameBonusContent : public Shows<menus::GameBonus> {
 public:
  Ref<Text> DescriptionText, MainText, CloseText;
  Ref<SceneObject> RewardDisplays;
  FIELDS(DescriptionText, MainText, CloseText, RewardDisplays)

  void onPreShow() override;
  std::string title() const override;
  bool onCloseButtonClicked() override {
    decline();
    return true;
  }
  bool onBackgroundOverlayClicked() override { return true; }
  bool onBackButtonClicked() override {
    decline();
    return true;
  }
  void accept();
  void decline();

 private:
  bool leave();
  CALLS(accept, decline)
  COMPONENT(GameBonusContent)
};
}  // namespace PlayerView
