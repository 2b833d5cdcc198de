#pragma once
#include "engine/motion/state_behaviour.h"
#include "view/characters/character_animation.h"

namespace PlayerView {
// Lets the clip of an animation state last as long as the character's action.
class ActionAnimationState : public StateBehaviour {
 public:
  CharacterAnimationTrigger trigger{};
  float durationScale = 1;  // duration of the clip, as a multiple of the action's duration
  float moment = 0;         // for attacks: share of the clip at which the blow lands

  void updated(Animator&, int layer) override;
  void left(Animator&, int layer) override;

  WORDS(trigger)
  FIELDS(trigger, durationScale, moment)
  STATE_BEHAVIOUR(ActionAnimationState)
};
}  // namespace PlayerView
