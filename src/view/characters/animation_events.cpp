#include "view/characters/animation_events.h"

#include "fight/events/combat_events.h"
#include "view/characters/character_view.h"
#include "view/events.h"

namespace PlayerView {
DEFINE_COMPONENT(MonsterAnimationEventReceiver)
DEFINE_COMPONENT(PetAnimationEventReceiver)

#define RAISES(moment, Receiver) \
  void Receiver::moment() { viewEvents().AnimationEvent(AnimationEventIdentifier::moment); }
RAISES(MonsterDeathFinished, MonsterAnimationEventReceiver)
RAISES(MonsterEnterStarted, MonsterAnimationEventReceiver)
RAISES(MonsterEnterLanded, MonsterAnimationEventReceiver)
RAISES(MonsterEnterEnded, MonsterAnimationEventReceiver)
RAISES(MonsterExitStarted, MonsterAnimationEventReceiver)
RAISES(MonsterExitEnded, MonsterAnimationEventReceiver)
RAISES(MonsterDamageShake, MonsterAnimationEventReceiver)
RAISES(PetDeathFinished, PetAnimationEventReceiver)
RAISES(PetEnterStarted, PetAnimationEventReceiver)
RAISES(PetEnterLanded, PetAnimationEventReceiver)
RAISES(PetEnterEnded, PetAnimationEventReceiver)
RAISES(PetExitStarted, PetAnimationEventReceiver)
RAISES(PetExitEnded, PetAnimationEventReceiver)

void MonsterAnimationEventReceiver::ReframeCamera() { viewEvents().BossCameraMove(); }

void MonsterAnimationEventReceiver::MonsterFootStep() {
  viewEvents().AnimationEvent(AnimationEventIdentifier::MonsterFootStep);
  const auto view = object().findHereOrAbove<CharacterView>();
  if (view && view->Character) GameLogic::combatEvents().CharacterStepped(view->Character);
}
}  // namespace PlayerView
