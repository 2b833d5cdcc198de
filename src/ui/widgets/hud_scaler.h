#pragma once
#include "engine/scene/component.h"

namespace PlayerView {
// Makes a part of the HUD smaller on slim screens. Only tests use it.
class HudScaler : public Component {
 public:
  struct Scales {
    // On screens with `DefaultRatio` (width to height) or wider, the scale is `DefaultScale`.
    float DefaultRatio = 1242 / 2208.f, DefaultScale = 1;
    // On screens with `MinimalRatio` (width to height) or slimmer, the scale is `MinimalScale`.
    float MinimalRatio = 1242 / 2553.f, MinimalScale = 0.85f;
    FIELDS(DefaultRatio, DefaultScale, MinimalRatio, MinimalScale)

    // Returns 0 for the slimmest screen, 1 for one that is not slim.
    float GetFraction() const;
    // Between `MinimalRatio` and `DefaultRatio`, the scale changes gradually.
    float GetScale() const;
  };
  Scales Override;
  // How far the object is moved on the slimmest screens. On others it moves less, or not at all.
  Vector2 MinimalRatioPositionOffset;
  FIELDS(Override, MinimalRatioPositionOffset)

  void CheckRatio();
  CALLS(CheckRatio)
  COMPONENT(HudScaler)
};
}  // namespace PlayerView
