#include "view/characters/state_behaviours.h"

#include "data/config/skills.h"
#include "engine/scene/scene_object.h"
#include "fight/combat/attack.h"
#include "view/characters/character_view.h"

namespace PlayerView {
namespace {
// Returns the duration of the action in seconds; 0 if it lasts as long as its animation clip.
double fixedDurationOf(CharacterAnimationTrigger action, const GameLogic::CharacterInstance& character) {
  using namespace App::ConfigSkills;
  using enum CharacterAnimationTrigger;
  const double attacks = character.AttacksPerSecond();
  switch (action) {
    case ATTACK_MELEE:
    case ATTACK_RANGED: return attacks > 0 ? 1 / attacks : 0;
    case SKILL0: return 0.5;
    case SKILL_BEARD: return Implosion.DrawDuration;
    case ROUNDHOUSE_KICK: return Whirlwind.Duration;
    case ROUNDHOUSE_KICK_COPTER: return Whirlwind.HugeRuneDuration;
    case DESCENT_START:
    case DESCENT_END: return 1;
    default: return 0;
  }
}

// In the clip of a blow, the monster raises its fist during the share `raised` of the time before the hit,
// and then holds it. In the fight, raising takes the share `raisedAfter` of this time: during a long hold,
// the monster would seem to stand still.
constexpr float raised = 0.41f, raisedAfter = 0.62f;

// Returns the speed of a blow's clip after the hit. A heavy blow slows down for about 0.1 s when it hits.
float speedAfterHit(const GameLogic::CharacterInstance& attacker, float sinceHit) {
  constexpr float impact = 0.05f;  // the part of the clip that is played slowly, as a share of it
  constexpr float slow = 0.35f;
  return sinceHit < impact && GameLogic::isHeavyBlow(attacker) ? slow : 1;
}
}  // namespace

void ActionAnimationState::updated(Animator& animator, int layer) {
  const auto view = animator.object().findHereOrAbove<CharacterView>();
  if (!view || !view->Character) return;
  const double duration = fixedDurationOf(trigger, *view->Character) * durationScale;
  if (moment <= 0) {
    animator.speed = animator.speedForDuration(duration, layer);
  } else if (const float progress = animator.state(layer).progress; progress >= moment) {
    animator.speed = speedAfterHit(*view->Character, progress - moment);
  } else {
    animator.speed = animator.speedForDuration(duration * GameLogic::meleeWindUp / moment, layer) *
                     (progress < raised * moment ? raised / raisedAfter : (1 - raised) / (1 - raisedAfter));
  }
}

void ActionAnimationState::left(Animator& animator, int) { animator.speed = 1; }
}  // namespace PlayerView
