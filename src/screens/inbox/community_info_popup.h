#pragma once
#include "engine/screens/image.h"
#include "ui/menus/menu.h"
#include "ui/openings/popups.h"

namespace PlayerView {
class CommunityInfoPopupContent : public Shows<menus::Links> {
 public:
  Ref<SceneObject> m_pictureRoot, Pages;
  Ref<Image> m_picture;
  Ref<SmartText> BodyText;
  FIELDS(m_pictureRoot, Pages, m_picture, BodyText)

  void onPreShow() override;
  std::string title() const override { return m_shown.title; }
  void onLeftButtonClicked() { openInBrowser(0); }
  void onRightButtonClicked() { openInBrowser(1); }

 private:
  void openInBrowser(size_t page);
  CALLS(onLeftButtonClicked, onRightButtonClicked)
  COMPONENT(CommunityInfoPopupContent)
};
}  // namespace PlayerView
