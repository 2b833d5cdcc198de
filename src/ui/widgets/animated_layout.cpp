#include "ui/widgets/animated_layout.h"

namespace PlayerView {
DEFINE_COMPONENT(AnimatedLayoutElement)
DEFINE_COMPONENT(AnimatedScrollRect)
DEFINE_COMPONENT(AnimatedMenuObject)

TweenStep AnimatedLayoutElement::heightTo(float to, double seconds, Easing::Function ease) {
  return tweenPropertyTo(*object().findHere<LayoutElement>(), &LayoutElement::minHeight, to, seconds, ease);
}

Tween AnimatedLayoutElement::expand(float targetHeight, Callback atStart, bool instant) {
  m_moving.kill();
  if (!instant && !object().active()) return {};
  if (atStart) atStart();
  if (instant) {
    height() = targetHeight;
    return {};
  }
  return m_moving = Sequence()
                        .then(heightTo(targetHeight, ExpandAnimationDuration, Easing::Function::OUT_CUBIC))
                        .start(object());
}

Tween AnimatedLayoutElement::collapse(Callback atEnd, bool instant) {
  m_moving.kill();
  if (!instant && !object().active()) return {};
  m_moving = Sequence()
                 .then(heightTo(0, CollapseAnimationDuration, Easing::Function::IN_CUBIC))
                 .call([atEnd = std::move(atEnd)] {
                   if (atEnd) atEnd();
                 })
                 .start(object());
  if (instant) m_moving.complete();
  return m_moving;
}

Tween AnimatedLayoutElement::collapseAndExpand(float targetHeight, Callback between, bool instant) {
  m_moving.kill();
  if (!object().active()) return {};
  m_moving = Sequence()
                 .then(heightTo(0, CollapseAnimationDuration, Easing::Function::IN_CUBIC))
                 .call([between = std::move(between)] {
                   if (between) between();
                 })
                 .then(heightTo(targetHeight, ExpandAnimationDuration, Easing::Function::OUT_CUBIC))
                 .start(object());
  if (instant) m_moving.complete();
  return m_moving;
}

float AnimatedScrollRect::getNormalizedValue() const {
  const Vector2 now = object().findHere<ScrollRect>()->position();
  return Direction == ScrollDirection::Vertical ? now.y : now.x;
}

void AnimatedScrollRect::set(float value) {
  ScrollRect& scroll = *object().findHere<ScrollRect>();
  Vector2 to = scroll.position();
  (Direction == ScrollDirection::Vertical ? to.y : to.x) = value;
  scroll.scrollToShare(to);
}

void AnimatedScrollRect::setNormalizedValue(float value) {
  m_moving.kill();
  set(value);
}

void AnimatedScrollRect::animateToNormalizedValue(float to, double duration, std::optional<float> from,
                                                  std::optional<Easing::Function> easing) {
  if (!object().active()) return setNormalizedValue(to);
  if (from) set(*from);
  const Ref<AnimatedScrollRect> self = this;
  m_moving = Sequence()
                 .then(tweenTo(
                     to, duration, [self] { return self ? self->getNormalizedValue() : 0; },
                     [self](float value) {
                       if (self) self->set(value);
                     },
                     easing.value_or(DefaultEasing)))
                 .start(object());
}

void AnimatedMenuObject::setActiveState(bool active) {
  if (m_activeState == active) return;
  m_activeState = active;
  object().findHere<Animator>()->play(active ? "Active" : "Inactive");
}
}  // namespace PlayerView
