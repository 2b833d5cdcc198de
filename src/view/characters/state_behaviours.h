#pragma once
#include "engine/motion/state_behaviour.h"
#include "view/characters/character_animation.h"

namespace PlayerView {
// Adapts the speed of an animation state to the duration of the action that it shows.
class ActionAnimationState : public StateBehaviour {
 public:
  CharacterAnimationTrigger trigger{};
  float durationScale = 1;  // factor for the action's duration, from which the clip's speed follows
  float moment = 0;  // for melee attacks: share of the clip at which the blow lands; 0 for other actions

  void updated(Animator&, int layer) override;
  void left(Animator&, int layer) override;

  WORDS(trigger)
  FIELDS(trigger, durationScale, moment)
  STATE_BEHAVIOUR(ActionAnimationState)
};
}  // namespace PlayerView
