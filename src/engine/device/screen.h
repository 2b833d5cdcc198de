#pragma once
#include <algorithm>

#include "engine/scene/event.h"
#include "engine/scene/vector.h"
#include "engine/system/token.h"

// The phone's screen, or the window that stands for it. Without a window it has a size all the same.
struct Screen {
  int width = 1080, height = 1920;  // pixels
  float dpi = 420;
  Rect safeArea{0, 0, 1080, 1920};  // free of notch and rounded corners; y from the bottom
  Event<> changed;
  Switch staysOn;  // held while it must not go dark, though nobody touches it

  // It then has no notch. However many pixels it has, it is a phone 2.6 inches wide, and a wide one is as
  // high as a phone: a centimetre of the thumb's way stays the same part of the screen.
  void resize(int wide, int high) {
    width = wide;
    height = high;
    dpi = 420 * std::min(float(wide) / 1080, float(high) / 1920);
    safeArea = {0, 0, float(wide), float(high)};
    changed();
  }
};

Screen& screen();
