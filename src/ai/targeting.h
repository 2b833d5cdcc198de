#pragma once
#include <optional>

#include "ai/behaviour.h"

namespace AiView {
// Says when a character should give up a target that it cannot reach, and attack an enemy in range instead.
class Patience {
 public:
  // Whether the chosen target has been out of the character's range for 1.5 seconds. The 1.5 seconds do not
  // start again if the target changes. `dt`: seconds since the last call, without those in which the
  // character could not choose a target, such as during a skill.
  bool shouldGiveUp(const CharacterInstance&, Fighter chosen, float dt);

 private:
  float m_outOfRange = 0;  // for how many seconds the target has been out of range
};

// Chooses which enemy the player's monster or a helper attacks: mostly the one in sight with the highest
// threat.
class HeroTargetingAiBehaviour : public AiBehaviour {
 public:
  using AiBehaviour::AiBehaviour;
  void update(float dt) override;

 private:
  virtual Fighter candidate() const;

  Patience m_patience;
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

 private:
  Fighter chooseTargetAsBoss(float dt);

  Patience m_patience;
};
}  // namespace AiView
