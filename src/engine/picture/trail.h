#pragma once
#include <deque>

#include "engine/scene/colour.h"
#include "engine/scene/listed.h"

// The ribbon that a fast thing leaves behind in the air.
class Trail : public Listed<Trail> {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Effects;

  Colour colour;
  float width = 0.5f;    // at the thing; it ends in a point
  float seconds = 0.4f;  // until a piece has vanished
  bool adds = false;     // its light to what is behind it
  bool emits = true;

  void clear() { points.clear(); }
  void lateUpdate() override;
  void disabled() override;

  struct Point {
    Vector3 place;
    double time;
  };
  std::deque<Point> points;  // the newest first

  FIELDS(colour, width, seconds, adds, emits)
  CALLS(clear)
  COMPONENT(Trail)
};
