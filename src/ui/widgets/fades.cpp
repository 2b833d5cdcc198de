#include "ui/widgets/fades.h"

#include "engine/scene/scene.h"
#include "engine/screens/image.h"

namespace PlayerView {
DEFINE_COMPONENT(CanvasGroupAlphaFading)

bool CanvasGroupAlphaFading::IsTransparent() const { return object().rect->alpha == 0; }

void CanvasGroupAlphaFading::setImageEnabled(bool shown) {
  if (const auto image = object().findHere<Image>()) image->setEnabled(shown);
}

void CanvasGroupAlphaFading::setTransparent(bool transparent) {
  m_animationRoutine.stop();
  object().rect->alpha = transparent ? 0.f : 1.f;
  setImageEnabled(!transparent);
}

RoutineHandle CanvasGroupAlphaFading::animateToAlpha(float alpha, float duration, float delay) {
  m_animationRoutine.stop();
  m_animationRoutine = {};
  if (object().active()) start(m_animationRoutine, fade(alpha, duration, delay));
  return m_animationRoutine;
}

Routine<> CanvasGroupAlphaFading::fade(float alpha, float duration, float delay) {
  const auto tick = [this] { m_timer.tick(static_cast<float>(clock().unscaledDelta)); };
  m_timer.set(delay);
  if (delay > 0) co_await tickUntilEndUnscaled(m_timer, clock());
  setImageEnabled(true);
  const float from = object().rect->alpha;
  for (m_timer.set(duration); duration > 0 && !m_timer.Idle(); tick()) {
    object().rect->alpha = std::lerp(from, alpha, m_timer.normalizedProgress());
    co_await nextFrame();
  }
  object().rect->alpha = alpha;
  m_timer.end();
  if (alpha == 0) setImageEnabled(false);
}
}  // namespace PlayerView
