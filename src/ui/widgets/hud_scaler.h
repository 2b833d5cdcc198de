#pragma once
#include "engine/scene/component.h"

namespace PlayerView {
// Makes a part of the HUD smaller on screens that are slimmer than 9:16. Only tests use it.
class HudScaler : public Component {
 public:
  struct Scales {
    // The scale on screens with this ratio of width to height, and on wider ones.
    float DefaultRatio = 1242 / 2208.f, DefaultScale = 1;
    // The scale on screens with this ratio of width to height, and on slimmer ones.
    float MinimalRatio = 1242 / 2553.f, MinimalScale = 0.85f;
    FIELDS(DefaultRatio, DefaultScale, MinimalRatio, MinimalScale)

    // Returns 0 for the slimmest screen, 1 for one that is not slim.
    float GetFraction() const;
    // Returns the scale that fits the screen's ratio of width to height.
    float GetScale() const;
  };
  Scales Override;
  // How far CheckRatio() moves the object on the slimmest screens.
  Vector2 MinimalRatioPositionOffset;
  FIELDS(Override, MinimalRatioPositionOffset)

  // Makes the object smaller and moves it if the screen is slim. Call it only once: a second call does the
  // same again.
  void CheckRatio();
  CALLS(CheckRatio)
  COMPONENT(HudScaler)
};
}  // namespace PlayerView
