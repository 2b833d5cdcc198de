#include "screens/options/graphics.h"

#include "data/localisation/localisation_utility.h"
#include "platform/device/performance.h"

namespace PlayerView {
DEFINE_COMPONENT(GraphicsPopupContent)

std::string GraphicsPopupContent::title() const { return data::L("SETTINGS_TITLE_GRAPHICS"); }

void GraphicsPopupContent::onPreShow() {
  SelectPerformanceLevel(int(platform::performance().DevicePerformanceLevel()));
}

void GraphicsPopupContent::SelectPerformanceLevel(int level) {
  m_selectedPerformanceLevel = level;
  const auto& buttons = m_performanceLevelButtons->children();
  for (int i = 0; i < std::ssize(buttons); ++i) {
    buttons[size_t(i)]->child("ButtonState")->setActive(i != level);
    buttons[size_t(i)]->child("SelectedState")->setActive(i == level);
  }
}

void GraphicsPopupContent::ApplyPerformanceLevel() {
  _Close();
  platform::performance().OverridePerformanceLevel(platform::PerformanceLevel(m_selectedPerformanceLevel));
}
}  // namespace PlayerView
