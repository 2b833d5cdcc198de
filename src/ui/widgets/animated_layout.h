#pragma once
#include <functional>

#include "engine/motion/animator.h"
#include "engine/motion/tween.h"
#include "engine/screens/layout.h"
#include "engine/screens/scroll.h"

// Animations of menus: rows that open and close, lists that scroll, objects with two states. They run in real
// time.
namespace PlayerView {
// Animates the minimum height of the LayoutElement on the same object. Nothing in the game uses it yet.
class AnimatedLayoutElement : public Component {
 public:
  float ExpandAnimationDuration = 0.15f, CollapseAnimationDuration = 0.08f;
  FIELDS(ExpandAnimationDuration, CollapseAnimationDuration)

  using Callback = std::function<void()>;
  bool isCollapsed() const { return height() == 0; }
  // While the object is hidden, only calls with `instant` have an effect.
  Tween expand(float targetHeight, Callback atStart = {}, bool instant = false);
  Tween collapse(Callback atEnd = {}, bool instant = false);
  // Collapses the object, calls `between` to change its content, and expands it again. If the object is
  // hidden, `between` is not called.
  Tween collapseAndExpand(float targetHeight, Callback between = {}, bool instant = false);

 private:
  float& height() const { return object().findHere<LayoutElement>()->minHeight; }
  TweenStep heightTo(float, double seconds, Easing::Function);
  void disabled() override { m_moving.kill(); }
  Tween m_moving;
  COMPONENT(AnimatedLayoutElement)
};

// Scrolls the ScrollRect on the same object with an animation. Nothing in the game uses it yet.
class AnimatedScrollRect : public Component {
 public:
  ENUM_MEMBER(ScrollDirection, Horizontal, Vertical)
  Easing::Function DefaultEasing{};
  ScrollDirection Direction{};
  FIELDS(DefaultEasing, Direction)

  // The scroll position goes from 0 (left or bottom) to 1 (right or top).
  float getNormalizedValue() const;
  void setNormalizedValue(float);
  void animateToNormalizedValue(float to, double duration, std::optional<float> from = {},
                                std::optional<Easing::Function> = {});
  bool Animating() const { return m_moving.running(); }

 private:
  void set(float);
  void disabled() override { m_moving.kill(); }
  Tween m_moving;
  COMPONENT(AnimatedScrollRect)
};

// Plays the state Active or Inactive of the object's animation graph. Nothing in the game uses this class
// yet.
class AnimatedMenuObject : public Component {
 public:
  FIELDS()
  void setActiveState(bool);

 private:
  std::optional<bool> m_activeState;
  COMPONENT(AnimatedMenuObject)
};
}  // namespace PlayerView
