#include "ui/stage/district_transition_effect.h"

#include "engine/motion/animator.h"
#include "engine/motion/tween.h"
#include "engine/scene/rect_transform.h"
#include "engine/scene/scene.h"
#include "fight/events/flow_events.h"
#include "view/events.h"

namespace PlayerView {
DEFINE_COMPONENT(DistrictTransitionEffect)
DEFINE_COMPONENT(BerserkDistrictTransitionEffect)

void DistrictTransitionEffect::created() { object().setActive(false); }

Routine<> DistrictTransitionEffect::ShowAndWait(bool isBossTransition) {
  viewEvents().DistrictTransitionOutroEffectStarted();
  if (m_leaving.running()) object().setActive(false);
  if (IsHidden()) {
    m_spinnerImage->object().rect->alpha = 0;
    object().setActive(true);
    if (!isBossTransition)
      start(m_spinner, showSpinner(m_spinnerImage->object(), m_spinnerFadeInDelayTime, m_spinnerFadeInTime));
  }
  const auto animator = object().findHere<Animator>();
  co_await until([animator] { return animator->state().name == "Loop"; });
  GameLogic::flowEvents().FloorTransitionStarted(isBossTransition);
}

void DistrictTransitionEffect::Hide() {
  if (!IsHidden() && !m_leaving.running()) start(m_leaving, playOutro());
}

Routine<> DistrictTransitionEffect::playOutro() {
  m_spinner.stop();
  const auto animator = object().findHere<Animator>();
  animator->setTrigger("Outro");
  co_await until([animator] { return animator->state().name == "Gone"; });
  object().setActive(false);
}

Routine<> showSpinner(Ref<SceneObject> spinner, double delay, double fadeIn) {
  co_await unscaledSeconds(delay);
  if (spinner) co_await Sequence().then(fadeTo(*spinner, 1, fadeIn)).start(*spinner);
}
}  // namespace PlayerView
