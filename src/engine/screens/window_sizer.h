#pragma once
#include "engine/screens/part.h"

// Keeps the root object of a screen clear of the phone's notch and rounded corners.
class WindowSizer : public ScreenPart {
 public:
  bool HaveSafeArea = false;  // whether notch or corners take away any space; only tests read it
  // Scale of everything in the object on the slimmest phones, while the object's edges stay where they are.
  // On wider phones, the scale lies between this and 1.
  float slim = 1;
  FIELDS(slim)

  bool arrangesChildren() const override { return true; }
  void arrange(Axis) override;
  void ForceRefresh() { arrange(Axis::Up); }  // updates the object at once, not only in the next layout
  COMPONENT(WindowSizer)
};
