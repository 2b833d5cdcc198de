#pragma once
#include <functional>

#include "engine/motion/animator.h"
#include "engine/motion/tween.h"
#include "engine/screens/layout.h"
#include "engine/screens/scroll.h"

// Animations of menus, which run in real time.
namespace PlayerView {
// Animates the minimum height of a LayoutElement. The game does not use it yet.
class AnimatedLayoutElement : public Component {
 public:
  float ExpandAnimationDuration = 0.15f, CollapseAnimationDuration = 0.08f;
  FIELDS(ExpandAnimationDuration, CollapseAnimationDuration)

  using Callback = std::function<void()>;
  bool isCollapsed() const { return height() == 0; }
  // expand() and collapse() do nothing while the object is hidden, unless `instant` is true.
  Tween expand(float targetHeight, Callback atStart = {}, bool instant = false);
  Tween collapse(Callback atEnd = {}, bool instant = false);
  // Collapses the object, calls `between`, and expands the object again.
  Tween collapseAndExpand(float targetHeight, Callback between = {}, bool instant = false);

 private:
  float& height() const { return object().find<LayoutElement>()->minHeight; }
  TweenStep heightTo(float, double seconds, Easing::Function);
  void disabled() override { m_moving.kill(); }
  Tween m_moving;
  COMPONENT(AnimatedLayoutElement)
};

// Scrolls a ScrollRect with an animation. The game does not use it yet.
class AnimatedScrollRect : public Component {
 public:
  ENUM_MEMBER(ScrollDirection, Horizontal, Vertical)
  Easing::Function DefaultEasing{};
  ScrollDirection Direction{};
  FIELDS(DefaultEasing, Direction)

  // Normalized values go from 0 (left or bottom) to 1 (right or top).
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

// Switches an object between the animation states Active and Inactive. The game does not use it yet.
class AnimatedMenuObject : public Component {
 public:
  FIELDS()
  void setActiveState(bool);

 private:
  std::optional<bool> m_activeState;
  COMPONENT(AnimatedMenuObject)
};
}  // namespace PlayerView
