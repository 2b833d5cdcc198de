#pragma once
#include <deque>

#include "engine/scene/colour.h"
#include "engine/scene/listed.h"

// Draws a ribbon in the air behind a fast object.
class Trail : public Listed<Trail> {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Effects;

  Colour colour;
  float width = 0.5f;    // width at the object; the ribbon's other end is a point
  float seconds = 0.4f;  // seconds until a piece of the ribbon has vanished
  bool adds = false;     // whether it only adds light to what is behind it, and covers nothing
  bool emits = true;

  void clear() { points.clear(); }
  void lateUpdate() override;
  void disabled() override;

  struct Point {
    Vector3 place;
    double time;
  };
  std::deque<Point> points;  // points on the object's way, the newest one first

  FIELDS(colour, width, seconds, adds, emits)
  CALLS(clear)
  COMPONENT(Trail)
};
