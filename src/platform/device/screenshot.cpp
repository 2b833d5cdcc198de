#include "platform/device/screenshot.h"

#include <algorithm>

#include "engine/formats/cryptography.h"
#include "engine/loop/script.h"

namespace platform {
Pixels cropPixels(const Pixels& screen, const ScreenArea& area, float ratio) {
  float left = area.left * screen.width, bottom = area.bottom * screen.height;
  float width = area.right * screen.width - left, height = area.top * screen.height - bottom;
  if (ratio > 0 && ratio * height > width) {
    bottom += (height - width / ratio) / 2;
    height = width / ratio;
  } else if (ratio > 0) {
    left += (width - height * ratio) / 2;
    width = height * ratio;
  }
  const int fromLeft = std::clamp(int(left), 0, screen.width),
            fromTop = std::clamp(screen.height - int(bottom) - int(height), 0, screen.height);
  Pixels part(std::clamp(int(width), 0, screen.width - fromLeft),
              std::clamp(int(height), 0, screen.height - fromTop));
  for (int y = 0; y < part.height; ++y)
    std::copy_n(screen.row(fromTop + y) + fromLeft * 4, part.width * 4, part.row(y));
  return part;
}

std::optional<Pixels> GetScreenShot(const ScreenArea& area, float constrainAspectRatio) {
  if (!takePicture) return {};
  const auto file = std::filesystem::temp_directory_path() / (newGuid() + ".png");
  takePicture(file);
  const Pixels screen = readPng(file);
  std::filesystem::remove(file);
  return cropPixels(screen, area, constrainAspectRatio);
}
}  // namespace platform
