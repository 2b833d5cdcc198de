#include "ui/widgets/offscreen_slide.h"

#include <cmath>

#include "engine/screens/rect.h"
#include "engine/system/random.h"

namespace PlayerView {
DEFINE_COMPONENT(OffscreenOpenClose)
DEFINE_COMPONENT(HoverTransformAnimation)
DEFINE_COMPONENT(RotateMenuTransformAnimation)

Vector2 OffscreenOpenClose::offscreenOffset() const {
  const Vector2 size = sizeOf(object());
  switch (Edge) {
    case RectEdge::Left: return {-size.x, 0};
    case RectEdge::Right: return {size.x, 0};
    case RectEdge::Top: return {0, size.y};
    default: return {0, -size.y};
  }
}

void OffscreenOpenClose::slide(bool open, float duration, Easing::Function easing, float delay) {
  m_way.kill();
  if (duration <= 0) {
    object().rect->aside = open ? Vector2() : offscreenOffset();
    m_isOpen = open;
    return;
  }
  const Vector2 goal = open ? Vector2() : offscreenOffset() * (half ? 0.5f : 1.f);
  m_way = Sequence()
              .wait(delay)
              .then(slideToOffset(object(), goal, duration, easing))
              .call([self = Ref(this), open] {
                if (self) self->m_isOpen = open;
              })
              .start(object());
}

void OffscreenOpenClose::AnimateIn() {
  m_way = Sequence()
              .then(slideToOffset(object(), offscreenOffset() * 0.5f, 0.05))
              .wait(0.05)
              .then(slideToOffset(object(), {}, 0.025))
              .start(object());
  m_isOpen = true;
}

void HoverTransformAnimation::created() {
  m_randomTranslatePhase = {cosmeticRandom().between(0, 3.1416f), cosmeticRandom().between(0, 3.1416f)};
}

void HoverTransformAnimation::enabled() {
  m_originalScale = object().local().scale;
  m_originalRotation = object().local().rotation;
}

void HoverTransformAnimation::update() {
  const auto& [frequency, phase, amplitude, scales, translates, rotates] = parameters;
  const float t = float(clock().unscaledTime);
  const auto wave = [&](Vector2 shift) {
    return Vector2{std::sin(t * frequency.x + phase.x + shift.x) * amplitude.x,
                   std::sin(t * frequency.y + phase.y + shift.y) * amplitude.y};
  };
  if (translates) object().rect->aside = wave(m_randomTranslatePhase);
  const Vector2 here = wave({});
  if (scales) object().setLocalScale(m_originalScale + Vector3{here.x, here.y, 0});
  if (rotates) object().setLocalRotation(m_originalRotation * Quaternion::around({0, 0, 1}, here.x));
}

void HoverTransformAnimation::disabled() {
  if (parameters.Translate) object().rect->aside = {};
  object().setLocalScale(m_originalScale);
  object().setLocalRotation(m_originalRotation);
}

void RotateMenuTransformAnimation::lateUpdate() {
  const float turn = AngularVelocity * float(clock().unscaledDelta);
  object().setLocalRotation(object().local().rotation * Quaternion::around({0, 0, 1}, turn));
}
}  // namespace PlayerView
