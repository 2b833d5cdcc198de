#pragma once
#include "ui/menus/menu.h"

namespace PlayerView {
// How much is drawn. What the player looks at counts once he applies it.
class GraphicsPopupContent : public MenuContent {
 public:
  Ref<SceneObject> m_performanceLevelButtons;  // by their levels
  FIELDS(m_performanceLevelButtons)

  void onPreShow() override;
  std::string title() const override;

  void SelectPerformanceLevel(int level);
  void ApplyPerformanceLevel();

 private:
  int m_selectedPerformanceLevel = 0;
  CALLS(SelectPerformanceLevel, ApplyPerformanceLevel)
  COMPONENT(GraphicsPopupContent)
};
}  // namespace PlayerView
