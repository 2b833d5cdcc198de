#pragma once
#include "ai/attacks.h"
#include "ai/targeting.h"
#include "engine/system/token.h"

namespace AiView {
// Hurts enemies near the active monster at each of its steps.
class HeroFootstepAiBehaviour : public AiBehaviour {
 public:
  explicit HeroFootstepAiBehaviour(Fighter);
  void update(float) override {}

 private:
  void FootstepImpact();

  Subscription m_steps;
};

// Lets a monster of the player fight in melee.
class HeroMeleeAiBehaviour : public AiBehaviour {
 public:
  using AiBehaviour::AiBehaviour;
  void update(float dt) override;

 private:
  ObedientTargetingAiBehaviour m_targetingBehaviour{Character};
  PursuitAndMeleeAttackAiBehaviour m_attackBehaviour{Character};
  HeroFootstepAiBehaviour m_footstepBehaviour{Character};
};

// The AI of those monsters of the player that attack from a distance, not in melee.
class HeroRangedAiBehaviour : public AiBehaviour {
 public:
  using AiBehaviour::AiBehaviour;
  void update(float dt) override;

 private:
  ObedientTargetingAiBehaviour m_targetingBehaviour{Character};
  PursuitAndRangedAttackAiBehaviour m_attackBehaviour{Character};
};
}  // namespace AiView
