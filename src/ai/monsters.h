#pragma once
#include "ai/attacks.h"
#include "ai/targeting.h"
#include "engine/system/token.h"

namespace AiView {
// Hurts the enemies under the feet of the active monster with each of its steps.
class HeroFootstepAiBehaviour : public AiBehaviour {
 public:
  explicit HeroFootstepAiBehaviour(Fighter);
  void update(float) override {}

 private:
  void FootstepImpact();

  Subscription m_steps;
};

// A monster of the player that attacks in melee and with its feet. It goes where the player sends it.
class HeroMeleeAiBehaviour : public AiBehaviour {
 public:
  using AiBehaviour::AiBehaviour;
  void update(float dt) override;

 private:
  ObedientTargetingAiBehaviour m_targetingBehaviour{Character};
  PursuitAndMeleeAttackAiBehaviour m_attackBehaviour{Character};
  HeroFootstepAiBehaviour m_footstepBehaviour{Character};
};

// A monster of the player that shoots.
class HeroRangedAiBehaviour : public AiBehaviour {
 public:
  using AiBehaviour::AiBehaviour;
  void update(float dt) override;

 private:
  ObedientTargetingAiBehaviour m_targetingBehaviour{Character};
  PursuitAndRangedAttackAiBehaviour m_attackBehaviour{Character};
};
}  // namespace AiView
