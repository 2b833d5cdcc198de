#pragma once
#include "engine/motion/tween.h"
#include "engine/system/random.h"

namespace PlayerView {
// Slides a panel just past an edge of its parent, and back to where it belongs; in real time.
class OffscreenOpenClose : public Component {
 public:
  ENUM_MEMBER(RectEdge, Left, Right, Top, Bottom)
  RectEdge Edge = RectEdge::Bottom;
  bool half = false;  // closed, half of it is still seen
  WORDS(Edge)
  FIELDS(Edge, half)

  void open(float duration, Easing::Function easing = Easing::Function::LINEAR, float delay = 0) {
    slide(true, duration, easing, delay);
  }
  void close(float duration, Easing::Function easing = Easing::Function::LINEAR, float delay = 0) {
    slide(false, duration, easing, delay);
  }
  // Without a duration it is there at once, and closed as a whole.
  void slide(bool open, float duration, Easing::Function = Easing::Function::LINEAR, float delay = 0);
  void AnimateIn();  // a short nudge: something has changed here

  bool IsOpen() const { return m_isOpen; }  // changes at the end of the way
  bool Animating() const { return m_way.running(); }

 private:
  Vector2 extreme() const;
  bool m_isOpen = true;
  Tween m_way;
  COMPONENT(OffscreenOpenClose)
};

// Lets an object bob, breathe or sway around its place, in real time.
class HoverTransformAnimation : public Component {
 public:
  // How fast, from where on in the wave, and how far: in units, parts of its size or degrees.
  struct ParameterSet {
    Vector2 frequency{1, 1.5f}, phase{1, 2}, amplitude{4, 8};
    bool Scale = false, Translate = true, Rotate = false;
    FIELDS(frequency, phase, amplitude, Scale, Translate, Rotate)
  };
  ParameterSet parameters;
  FIELDS(parameters)

 private:
  void created() override;
  void enabled() override;
  void update() override;
  void disabled() override;
  Vector2 m_randomTranslatePhase;
  Vector3 m_originalScale;
  Quaternion m_originalRotation;
  COMPONENT(HoverTransformAnimation)
};

// Turns an object without end, in real time.
class RotateMenuTransformAnimation : public Component {
 public:
  float AngularVelocity = 30;  // degrees in a second
  WORDS(AngularVelocity)
  FIELDS(AngularVelocity)

 private:
  void lateUpdate() override;
  COMPONENT(RotateMenuTransformAnimation)
};
}  // namespace PlayerView
