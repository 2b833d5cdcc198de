#pragma once
#include "engine/screens/part.h"

// Keeps the root object of a screen clear of the phone's notch and rounded corners.
class WindowSizer : public ScreenPart {
 public:
  bool HaveSafeArea = false;  // whether notch or corners take away any space
  // Scale of everything below the object on the slimmest phones. Its edges stay where they are. On phones
  // that are less slim, the scale lies between this and 1.
  float slim = 1;
  FIELDS(slim)

  bool arrangesChildren() const override { return true; }
  void arrange(Axis) override;
  void ForceRefresh() { arrange(Axis::Up); }  // at once, not only with the next layout
  COMPONENT(WindowSizer)
};
