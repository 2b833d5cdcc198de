#pragma once
#include <optional>

#include "engine/formats/png.h"

namespace platform {
// A part of the screen in shares of its size, from 0 to 1, counted from the bottom left.
struct ScreenArea {
  float left = 0, bottom = 0, right = 1, top = 1;
};
// What is on the screen there. With a ratio of width to height the area becomes smaller around its middle
// until it has it. None where nothing is drawn.
std::optional<Pixels> GetScreenShot(const ScreenArea&, float constrainAspectRatio = 0);

Pixels cropPixels(const Pixels& screen, const ScreenArea&, float constrainAspectRatio);
}  // namespace platform
