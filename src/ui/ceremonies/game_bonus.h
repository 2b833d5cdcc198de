#pragma once
#include "logic/rewards/reward.h"
#include "ui/menus/menu.h"
#include "ui/openings/ceremonies.h"

namespace PlayerView {
// Offers a gift for watching a video. If no video is available, the popup gives a few coins for free.
void openGameBonus(data::AdCategory, const std::string& rewardId, const std::string& monsterId);

// The popup of a gift, which the player gets at once or for watching a video.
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
  bool closeIfAllowed();
  CALLS(accept, decline)
  COMPONENT(GameBonusContent)
};
}  // namespace PlayerView
