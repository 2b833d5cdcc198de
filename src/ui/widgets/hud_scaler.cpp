#include "ui/widgets/hud_scaler.h"

#include <algorithm>
#include <cmath>

#include "engine/device/screen.h"
#include "engine/screens/rect.h"

namespace PlayerView {
DEFINE_COMPONENT(HudScaler)

float HudScaler::Scales::GetFraction() const {
  const float ratio = float(screen().width) / float(screen().height);
  return std::clamp((ratio - MinimalRatio) / (DefaultRatio - MinimalRatio), 0.f, 1.f);
}
float HudScaler::Scales::GetScale() const { return std::lerp(MinimalScale, DefaultScale, GetFraction()); }

void HudScaler::CheckRatio() {
  object().setLocalScale(object().local().scale * Override.GetScale());
  if (object().rect)
    setAnchoredPosition(
        object(), anchoredPosition(object()) + MinimalRatioPositionOffset * (1 - Scales().GetFraction()));
}
}  // namespace PlayerView
