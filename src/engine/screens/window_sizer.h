#pragma once
#include "engine/screens/part.h"

// Keeps its object clear of the phone's notch and rounded corners. Can also shrink the object's content on
// slim phones.
class WindowSizer : public ScreenPart {
 public:
  bool HaveSafeArea = false;  // whether notch or corners take away any space; only tests read it
  // Scale of the object's content on the slimmest phones. On wider phones, the scale is closer to 1.
  float slim = 1;
  FIELDS(slim)

  bool arrangesChildren() const override { return true; }
  void arrange(Axis) override;
  void ForceRefresh() { arrange(Axis::Up); }  // places the object at once; nothing uses this yet
  COMPONENT(WindowSizer)
};
