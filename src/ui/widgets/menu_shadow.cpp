#include "ui/widgets/menu_shadow.h"

#include "data/config/app.h"

namespace PlayerView {
DEFINE_COMPONENT(FixedMenuShadow)

void FixedMenuShadow::created() {
  struct {
    float alpha;
    Vector2 shift;
    App::DeviceQualityType beyond;
  } const looks[] = {{125 / 255.f, {4, -4}, App::DeviceQualityType::Low},
                     {40 / 255.f, {4, -6}, App::DeviceQualityType::Med},
                     {60 / 255.f, {4, -4}, App::DeviceQualityType::Auto}};
  const auto& look = looks[static_cast<int>(m_kind)];
  colour = {0, 0, 0, look.alpha};
  shift = look.shift;
  if (App::ConfigDevice::DeviceQuality() <= look.beyond) setEnabled(false);
}
}  // namespace PlayerView
