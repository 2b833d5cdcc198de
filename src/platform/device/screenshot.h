#pragma once
#include <optional>

#include "engine/formats/png.h"

namespace platform {
// A part of the screen, in shares of its size from 0 to 1.
struct ScreenArea {
  float left = 0, bottom = 0, right = 1, top = 1;
};
// Returns this part of the screen, cropped unless the ratio is 0; none without a window. Only tests use it.
std::optional<Pixels> GetScreenShot(const ScreenArea&, float constrainAspectRatio = 0);

Pixels cropPixels(const Pixels& screen, const ScreenArea&, float constrainAspectRatio);
}  // namespace platform
