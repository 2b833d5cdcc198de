#pragma once
#include "engine/motion/tween.h"
#include "engine/system/random.h"

namespace PlayerView {
// Moves a panel off an edge of its parent, and back to its place. Runs in real time.
class OffscreenOpenClose : public Component {
 public:
  ENUM_MEMBER(RectEdge, Left, Right, Top, Bottom)
  RectEdge Edge = RectEdge::Bottom;
  bool half = false;  // true: a panel that is closed with an animation stays half visible
  WORDS(Edge)
  FIELDS(Edge, half)

  void open(float duration, Easing::Function easing = Easing::Function::LINEAR, float delay = 0) {
    slide(true, duration, easing, delay);
  }
  void close(float duration, Easing::Function easing = Easing::Function::LINEAR, float delay = 0) {
    slide(false, duration, easing, delay);
  }
  // Opens or closes the panel. With a `duration` of 0, it closes completely, even if `half` would keep half
  // of it visible.
  void slide(bool open, float duration, Easing::Function = Easing::Function::LINEAR, float delay = 0);
  // Quickly hides half of the panel, and then moves it back to its open place. Nothing calls this yet.
  void AnimateIn();

  // Whether the panel is open. After slide(), this changes only when the panel has stopped moving.
  bool IsOpen() const { return m_isOpen; }
  bool Animating() const { return m_way.running(); }

 private:
  Vector2 offscreenOffset() const;
  bool m_isOpen = true;
  Tween m_way;
  COMPONENT(OffscreenOpenClose)
};

// Makes an object float, grow and shrink, or sway around its place. Runs in real time.
class HoverTransformAnimation : public Component {
 public:
  struct ParameterSet {
    Vector2 frequency{1, 1.5f};  // of the sine waves for x and y, in radians per second
    Vector2 phase{1, 2};         // shift of the sine waves for x and y, in radians
    // How far the object moves (in design pixels), turns (in degrees) or grows (as a change of its scale).
    Vector2 amplitude{4, 8};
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

// Rotates an object endlessly, in real time.
class RotateMenuTransformAnimation : public Component {
 public:
  float AngularVelocity = 30;  // degrees per second
  WORDS(AngularVelocity)
  FIELDS(AngularVelocity)

 private:
  void lateUpdate() override;
  COMPONENT(RotateMenuTransformAnimation)
};
}  // namespace PlayerView
