#pragma once
#include "logic/rewards/reward.h"
#include "ui/menus/menu.h"
#include "ui/openings/ceremonies.h"

namespace PlayerView {
// Opens a popup with a gift for which the player has to watch a video. If there is no video, or no reward
// with this id, the popup offers a few coins for nothing.
void openGameBonus(data::AdCategory, const std::string& rewardId, const std::string& monsterId);

// The popup of a gift. Some gifts need a video: if the player does not want to watch it, he gets a few coins
// instead, or nothing if the gift belongs to the store.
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
