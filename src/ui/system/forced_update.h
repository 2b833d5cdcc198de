#pragma once
#include "ui/menus/menu.h"
#include "ui/openings/popups.h"

namespace PlayerView {
// Tells the player that this version of the game is too old. Nothing in the game opens it yet.
class RequiredClientUpdateContent : public Shows<menus::ForcedUpdate> {
 public:
  Ref<SmartText> Description, UpdateNowButtonText;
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
