#pragma once
#include "engine/motion/state_behaviour.h"
#include "view/characters/character_animation.h"

namespace PlayerView {
// A state that lasts as long as the action that it shows. With a `moment`, the share of its clip at which a
// blow lands, it arrives there together with the rules, and from there on takes its own time.
class ActionAnimationState : public StateBehaviour {
 public:
  CharacterAnimationTrigger trigger{};
  float durationScale = 1, moment = 0;

  void updated(Animator&, int layer) override;
  void left(Animator&, int layer) override;

  WORDS(trigger)
  FIELDS(trigger, durationScale, moment)
  STATE_BEHAVIOUR(ActionAnimationState)
};
}  // namespace PlayerView
