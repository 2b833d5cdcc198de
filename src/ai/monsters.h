#pragma once
#include "ai/attacks.h"
#include "ai/targeting.h"
#include "engine/system/token.h"

namespace AiView {
// When the active monster takes a step, damages the houses and defenders near its feet, but no bosses.
class HeroFootstepAiBehaviour : public AiBehaviour {
 public:
  explicit HeroFootstepAiBehaviour(Fighter);
  void update(float) override {}

 private:
  void FootstepImpact();

  Subscription m_steps;
};

// The behaviour of a monster of the player that fights in melee. Its steps also hurt enemies near its feet.
class HeroMeleeAiBehaviour : public AiBehaviour {
 public:
  using AiBehaviour::AiBehaviour;
  void update(float dt) override;

 private:
  ObedientTargetingAiBehaviour m_targetingBehaviour{Character};
  PursuitAndMeleeAttackAiBehaviour m_attackBehaviour{Character};
  HeroFootstepAiBehaviour m_footstepBehaviour{Character};
};

// Lets a character shoot at its target. Despite the name "Hero", only defenders have this behaviour yet.
class HeroRangedAiBehaviour : public AiBehaviour {
 public:
  using AiBehaviour::AiBehaviour;
  void update(float dt) override;

 private:
  ObedientTargetingAiBehaviour m_targetingBehaviour{Character};
  PursuitAndRangedAttackAiBehaviour m_attackBehaviour{Character};
};
}  // namespace AiView
