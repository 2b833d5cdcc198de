#include "view/characters/animation_events.h"

#include "view/events.h"

namespace PlayerView {
DEFINE_COMPONENT(MonsterAnimationEventReceiver)

#define RAISES(moment)                                             \
  void MonsterAnimationEventReceiver::moment() {                   \
    viewEvents().AnimationEvent(AnimationEventIdentifier::moment); \
  }
RAISES(MonsterDeathFinished)
RAISES(MonsterEnterStarted)
RAISES(MonsterEnterLanded)
RAISES(MonsterEnterEnded)
RAISES(MonsterExitStarted)
RAISES(MonsterExitEnded)
RAISES(MonsterFootStep)
RAISES(MonsterDamageShake)
}  // namespace PlayerView
