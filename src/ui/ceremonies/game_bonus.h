#pragma once
#include "player/rewards/reward.h"
#include "ui/menus/menu.h"
#include "ui/openings/ceremonies.h"

namespace PlayerView {
// Offers the reward `rewardId` for watching a video. If there is no such reward or no video, offers a few
// free coins instead.
void openGameBonusPopup(data::AdCategory, const std::string& rewardId, const std::string& monsterId);

// The popup of a gift, which the player gets at once or for watching a video.
class AGameBonusPopupContent : public Shows<menus::GameBonus> {
 public:
  Ref<SmartText> DescriptionText, MainText, CloseText;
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
  COMPONENT(AGameBonusPopupContent)
};
}  // namespace PlayerView
