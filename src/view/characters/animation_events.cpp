#include "view/characters/animation_events.h"

#include "logic/events/combat_events.h"
#include "view/characters/character_view.h"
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
RAISES(MonsterDamageShake)

void MonsterAnimationEventReceiver::MonsterFootStep() {
  viewEvents().AnimationEvent(AnimationEventIdentifier::MonsterFootStep);
  const auto view = object().findAbove<CharacterView>();
  if (view && view->Character) GameLogic::combatEvents().CharacterStepped(view->Character);
}
}  // namespace PlayerView
