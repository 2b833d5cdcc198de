#pragma once
#include "ui/menus/menu.h"
#include "ui/openings/popups.h"

namespace PlayerView {
// Asks the player to update the game. Nothing in the game opens it yet.
class RequiredClientUpdateContent : public Shows<menus::ForcedUpdate> {
 public:
  Ref<Text> Description, UpdateNowButtonText;
  FIELDS(Description, UpdateNowButtonText)

  void onPreShow() override;
  std::string title() const override;
  bool AllowsClosingViaBackButton() const override { return false; }
  bool onBackButtonClicked() override;  // asks whether to quit the game

 private:
  void onUpdateNowButtonClicked();
  CALLS(onUpdateNowButtonClicked)
  COMPONENT(RequiredClientUpdateContent)
};
}  // namespace PlayerView
