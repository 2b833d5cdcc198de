#include "ui/widgets/menu_shadow.h"

#include "data/config/app.h"

namespace PlayerView {
DEFINE_COMPONENT(FixedMenuShadow)

void FixedMenuShadow::created() {
  const auto cast = [this](float alpha, Vector2 shifted, bool isDrawn) {
    colour = {0, 0, 0, alpha / 255};
    shift = shifted;
    if (!isDrawn) setEnabled(false);
  };
  const auto quality = App::ConfigDevice::DeviceQuality();
  switch (m_kind) {
    case Kind::Deep: return cast(125, {4, -4}, quality > App::DeviceQualityType::Low);
    case Kind::Soft: return cast(40, {4, -6}, quality > App::DeviceQualityType::Med);
    case Kind::Stars: return cast(60, {4, -4}, true);
  }
}
}  // namespace PlayerView
