#pragma once
#include "engine/motion/tween.h"
#include "engine/system/random.h"

namespace PlayerView {
// Moves a panel off an edge of its parent, and back to its place. Runs in real time.
class OffscreenOpenClose : public Component {
 public:
  ENUM_MEMBER(RectEdge, Left, Right, Top, Bottom)
  RectEdge Edge = RectEdge::Bottom;
  bool half = false;  // true: half of the panel is still visible when it is closed
  WORDS(Edge)
  FIELDS(Edge, half)

  void open(float duration, Easing::Function easing = Easing::Function::LINEAR, float delay = 0) {
    slide(true, duration, easing, delay);
  }
  void close(float duration, Easing::Function easing = Easing::Function::LINEAR, float delay = 0) {
    slide(false, duration, easing, delay);
  }
  // If `duration` is 0, the panel moves at once, and closes completely even if `half` is set.
  void slide(bool open, float duration, Easing::Function = Easing::Function::LINEAR, float delay = 0);
  // Quickly moves the panel halfway off its edge, then to its open place. Nothing calls it yet.
  void AnimateIn();

  // Whether the panel is open. Changes only when the panel has stopped moving.
  bool IsOpen() const { return m_isOpen; }
  bool Animating() const { return m_way.running(); }

 private:
  Vector2 offscreenPosition() const;
  bool m_isOpen = true;
  Tween m_way;
  COMPONENT(OffscreenOpenClose)
};

// Makes an object float, grow and shrink, or sway around its place. Runs in real time.
class HoverTransformAnimation : public Component {
 public:
  struct ParameterSet {
    Vector2 frequency{1, 1.5f};  // in radians per second
    Vector2 phase{1, 2};         // in radians
    // For Translate in design pixels (a phone is 1242 wide), for Scale as a share of the size, for Rotate in
    // degrees.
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
