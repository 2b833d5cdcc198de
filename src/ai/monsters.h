#pragma once
#include "ai/attacks.h"
#include "ai/targeting.h"
#include "engine/system/token.h"

namespace AiView {
// Whoever is under the feet of the monster that fights as they come down.
class HeroFootstepAiBehaviour : public AiBehaviour {
 public:
  explicit HeroFootstepAiBehaviour(Fighter);
  void update(float) override {}

 private:
  void FootstepImpact();

  Subscription m_steps;
};

// The player's monsters, with their hands or from afar
class HeroMeleeAiBehaviour : public AiBehaviour {
 public:
  using AiBehaviour::AiBehaviour;
  void update(float dt) override;

 private:
  ObedientTargetingAiBehaviour m_targetingBehaviour{Character};
  PursuitAndMeleeAttackAiBehaviour m_attackBehaviour{Character};
  HeroFootstepAiBehaviour m_footstepBehaviour{Character};
};

class HeroRangedAiBehaviour : public AiBehaviour {
 public:
  using AiBehaviour::AiBehaviour;
  void update(float dt) override;

 private:
  ObedientTargetingAiBehaviour m_targetingBehaviour{Character};
  PursuitAndRangedAttackAiBehaviour m_attackBehaviour{Character};
};
}  // namespace AiView
