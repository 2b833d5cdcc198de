#pragma once
#include <algorithm>

#include "engine/scene/event.h"
#include "engine/scene/vector.h"
#include "engine/system/token.h"

// The phone's screen, or the window that replaces it. It has a size even if there is no window.
struct Screen {
  int width = 1080, height = 1920;  // in pixels
  float dpi = 420;
  // The part of the screen without notch and rounded corners, in pixels. Its y counts from the bottom.
  Rect safeArea{0, 0, 1080, 1920};
  Event<> changed;
  Switch mustStayOn;  // while a token from hold() exists, the screen stays on although nobody touches it

  // Sets the size of a screen without a notch, in pixels.
  void resize(int wide, int high) {
    width = wide;
    height = high;
    // Assume a phone's size: gestures are measured in centimetres, and must not depend on the resolution.
    dpi = 420 * std::min(float(wide) / 1080, float(high) / 1920);
    safeArea = {0, 0, float(wide), float(high)};
    changed();
  }
};

Screen& screen();
