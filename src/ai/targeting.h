#pragma once
#include <optional>

#include "ai/behaviour.h"

namespace AiView {
// Chooses which enemy the player's monster or a helper attacks: mostly the one in sight with the highest
// threat.
class HeroTargetingAiBehaviour : public AiBehaviour {
 public:
  using AiBehaviour::AiBehaviour;
  void update(float dt) override;

 private:
  virtual Fighter candidate() const;
};

// Chooses a target. While the character runs to a place that the player has tapped, only enemies in its way
// count.
class ObedientTargetingAiBehaviour : public HeroTargetingAiBehaviour {
 public:
  using HeroTargetingAiBehaviour::HeroTargetingAiBehaviour;
  void update(float dt) override;

 private:
  bool continueOrder();
  Fighter findBlockingEnemy() const;

  std::optional<Vector3> m_order;
  double m_givesUpAt = 0;  // the Clock::fixedTime at which the monster gives up reaching the tapped place
};

// Chooses the nearest enemy in sight that is not caught in a web; if there is none, the nearest enemy.
class SpiderTargetingBehaviour : public HeroTargetingAiBehaviour {
 public:
  using HeroTargetingAiBehaviour::HeroTargetingAiBehaviour;

 private:
  Fighter candidate() const override;
};

// Despite its name, chooses the enemy that a defender or a boss attacks.
class MonsterTargetingAiBehaviour : public AiBehaviour {
 public:
  using AiBehaviour::AiBehaviour;
  void update(float dt) override;
};
}  // namespace AiView
