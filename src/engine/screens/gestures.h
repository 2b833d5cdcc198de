#pragma once
#include "engine/scene/vector.h"

class TouchInput;

struct Gesture {
  // In pixels: where the finger came down, where it is now, and how far it has moved since the last event.
  Vector2 start, at, moved;
  // Direction of the swipe: left, right, up or down, with the length 1. Zero if the finger has not swiped.
  Vector2 direction;
};

// Recognises taps, swipes and pans of one finger, and raises the events of TouchInput for them.
class Gestures {
 public:
  explicit Gestures(TouchInput& to) : m_to(to) {}
  void press(Vector2, double time);
  void move(Vector2, double time);
  void release(Vector2, double time);
  void cancel() { m_down = false; }
  bool isPanning() const { return m_down && m_pans; }

 private:
  TouchInput& m_to;
  Gesture m_gesture;
  double m_since = 0;
  float m_farthest = 0;
  bool m_down = false, m_pans = false, m_swiped = false;
};

// Gestures are measured in centimetres, so that they are the same on every phone.
float pixelsPerCentimetre();
