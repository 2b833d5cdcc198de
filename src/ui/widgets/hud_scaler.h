#pragma once
#include "engine/scene/component.h"

namespace PlayerView {
// Makes a part of the HUD smaller on tall screens, from those of 9 to 16 on. A button or a clip can ask for
// it.
class HudScaler : public Component {
 public:
  struct Scales {
    float DefaultRatio = 1242 / 2208.f, DefaultScale = 1;  // width by height; wider ones have the same scale
    float MinimalRatio = 1242 / 2553.f, MinimalScale = 0.85f;
    FIELDS(DefaultRatio, DefaultScale, MinimalRatio, MinimalScale)

    float GetFraction() const;  // how far this screen is from the tallest one: 0 to 1
    float GetScale() const;
  };
  Scales Override;                     // in place of the usual ones
  Vector2 MinimalRatioPositionOffset;  // it moves so far on the tallest screen
  FIELDS(Override, MinimalRatioPositionOffset)

  void CheckRatio();
  CALLS(CheckRatio)
  COMPONENT(HudScaler)
};
}  // namespace PlayerView
