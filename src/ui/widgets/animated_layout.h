#pragma once
#include <functional>

#include "engine/motion/animator.h"
#include "engine/motion/tween.h"
#include "engine/screens/layout.h"
#include "engine/screens/scroll.h"

// Rows that unfold, lists that glide, and objects with two states; all in the player's time.
namespace PlayerView {
// Stands beside a LayoutElement and gives it height or takes it. One that is hidden does nothing unless it is
// to happen at once.
class AnimatedLayoutElement : public Component {
 public:
  float ExpandAnimationDuration = 0.15f, CollapseAnimationDuration = 0.08f;
  FIELDS(ExpandAnimationDuration, CollapseAnimationDuration)

  using Callback = std::function<void()>;
  bool isCollapsed() const { return height() == 0; }
  Tween expand(float targetHeight, Callback atStart = {}, bool instant = false);
  Tween collapse(Callback atEnd = {}, bool instant = false);
  // To show something else in the same place.
  Tween collapseAndExpand(float targetHeight, Callback between = {}, bool instant = false);

 private:
  float& height() const { return object().find<LayoutElement>()->minHeight; }
  TweenStep heightTo(float, double seconds, Easing::Function);
  void disabled() override { m_moving.kill(); }
  Tween m_moving;
  COMPONENT(AnimatedLayoutElement)
};

// Stands beside a ScrollRect and glides to a share of its way: from left to right, or from below to above.
class AnimatedScrollRect : public Component {
 public:
  ENUM_MEMBER(ScrollDirection, Horizontal, Vertical)
  Easing::Function DefaultEasing{};
  ScrollDirection Direction{};
  FIELDS(DefaultEasing, Direction)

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

// Plays the state Active or Inactive of the animation graph beside it, each time that it becomes the other.
class AnimatedMenuObject : public Component {
 public:
  FIELDS()
  void setActiveState(bool);

 private:
  std::optional<bool> m_activeState;
  COMPONENT(AnimatedMenuObject)
};
}  // namespace PlayerView
