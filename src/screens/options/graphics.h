#pragma once
#include "ui/menus/menu.h"

namespace PlayerView {
// Lets the player choose the quality of the graphics. The choice takes effect when he taps "Apply".
class GraphicsPopupContent : public MenuContent {
 public:
  Ref<SceneObject> m_performanceLevelButtons;  // has a button for each PerformanceLevel, in the enum's order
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
