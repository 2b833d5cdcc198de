#pragma once
#include "engine/screens/part.h"

// Keeps its object, the root of a screen, clear of the phone's notch and rounded corners.
class WindowSizer : public ScreenPart {
 public:
  bool HaveSafeArea = false;  // whether the phone takes anything away
  // How large everything below is drawn on the slimmest phones, up to the same edges; on those between
  // accordingly.
  float slim = 1;
  FIELDS(slim)

  bool arranges() const override { return true; }
  void arrange(Axis) override;
  void ForceRefresh() { arrange(Axis::Up); }  // not only with the next layout
  COMPONENT(WindowSizer)
};
