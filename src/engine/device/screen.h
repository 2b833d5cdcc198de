#pragma once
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

  void resize(int wide, int high) {  // and has no notch
    width = wide;
    height = high;
    safeArea = {0, 0, float(wide), float(high)};
    changed();
  }
};

Screen& screen();
