#pragma once
#include "engine/scene/vector.h"

class TouchInput;

struct Gesture {
  Vector2 start, at, moved;  // pixels; moved: since the last one
  Vector2 direction;         // of a swipe: left, right, up or down
};

// Recognises what one finger means. Distances are centimetres on the phone, so that a tap is a tap on every
// screen.
class Gestures {
 public:
  explicit Gestures(TouchInput& to) : m_to(to) {}
  void press(Vector2, double time);
  void move(Vector2, double time);
  void release(Vector2, double time);
  void forget() { m_down = false; }
  bool pans() const { return m_down && m_pans; }

 private:
  TouchInput& m_to;
  Gesture m_gesture;
  double m_since = 0;
  float m_farthest = 0;
  bool m_down = false, m_pans = false, m_swiped = false;
};

float pixelsPerCentimetre();
