#pragma once
#include <optional>

#include "engine/formats/png.h"

namespace platform {
// A part of the screen, in shares of its size from 0 to 1. The origin is the bottom left corner.
struct ScreenArea {
  float left = 0, bottom = 0, right = 1, top = 1;
};
// Returns this part of the screen, or nothing if the game has no window. Nothing in the game uses this yet.
std::optional<Pixels> GetScreenShot(const ScreenArea&, float constrainAspectRatio = 0);  // 0: any ratio

Pixels cropPixels(const Pixels& screen, const ScreenArea&, float constrainAspectRatio);
}  // namespace platform
