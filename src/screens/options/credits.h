#pragma once
#include "ui/menus/menu.h"

namespace PlayerView {
// The credits: lines from CreditsDatabase, which scroll by themselves.
class CreditsPopupContent : public MenuContent {
 public:
  Ref<SceneObject> m_headerTemplate, m_nameTemplate, m_spaceTemplate, m_container;
  FIELDS(m_headerTemplate, m_nameTemplate, m_spaceTemplate, m_container)

  void created() override;
  void onPreShow() override;
  std::string title() const override;

 private:
  COMPONENT(CreditsPopupContent)
};
}  // namespace PlayerView
