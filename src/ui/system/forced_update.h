#pragma once
#include "ui/menus/menu.h"

namespace PlayerView {
// The game is too old to go on: the only ways are to its new version, and out.
class RequiredClientUpdateContent : public MenuContent {
 public:
  struct InputParameters {
    std::string DownloadUrl;
  };
  Ref<Text> Description, UpdateNowButtonText;
  FIELDS(Description, UpdateNowButtonText)

  void onPreShow(const std::any& parameters) override;
  std::string title() const override;
  bool AllowsClosingViaBackButton() const override { return false; }
  bool onBackButtonClicked() override;  // asks whether to quit

 private:
  void onUpdateNowButtonClicked();
  std::string m_downloadUrl;
  CALLS(onUpdateNowButtonClicked)
  COMPONENT(RequiredClientUpdateContent)
};
}  // namespace PlayerView
