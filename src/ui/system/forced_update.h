#pragma once
#include "ui/menus/menu.h"
#include "ui/openings/popups.h"

namespace PlayerView {
// The game is too old to go on: the only ways are to its new version, and out.
class RequiredClientUpdateContent : public Shows<menus::ForcedUpdate> {
 public:
  Ref<Text> Description, UpdateNowButtonText;
  FIELDS(Description, UpdateNowButtonText)

  void onPreShow() override;
  std::string title() const override;
  bool AllowsClosingViaBackButton() const override { return false; }
  bool onBackButtonClicked() override;  // asks whether to quit

 private:
  void onUpdateNowButtonClicked();
  CALLS(onUpdateNowButtonClicked)
  COMPONENT(RequiredClientUpdateContent)
};
}  // namespace PlayerView
