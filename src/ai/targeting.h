#pragma once
#include <optional>

#include "ai/behaviour.h"

namespace AiView {
// Says when a character should give up a target that it cannot reach, for example because others are in the
// way. It then attacks an enemy in range instead.
class Patience {
 public:
  // Whether the chosen target has been out of the character's range for 1.5 seconds.
  bool shouldGiveUp(const CharacterInstance&, Fighter chosen);

 private:
  // The Clock::fixedTime at which shouldGiveUp() becomes true, unless the target comes into range before.
  double m_endsAt = 0;
};

// Chooses the target of the player's monster and its helpers: the enemy in sight with the highest threat (the
// stat Agro). Usually keeps the old target if both are about equally far away.
class HeroTargetingAiBehaviour : public AiBehaviour {
 public:
  using AiBehaviour::AiBehaviour;
  void update(float dt) override;

 private:
  virtual Fighter candidate() const;

  Patience m_patience;
};

// Chooses the target of a monster that the player can send to a place by a tap on the street. On its way
// there, the monster attacks only enemies that block it.
class ObedientTargetingAiBehaviour : public HeroTargetingAiBehaviour {
 public:
  using HeroTargetingAiBehaviour::HeroTargetingAiBehaviour;
  void update(float dt) override;

 private:
  bool continueOrder();
  Fighter findBlockingEnemy() const;

  std::optional<Vector3> m_order;
  double m_givesUpAt = 0;  // value of Clock::fixedTime at which the monster stops trying to reach m_order
};

// Chooses the nearest enemy in sight that is not caught in a web yet. If there is none, it chooses the
// nearest of all enemies.
class SpiderTargetingBehaviour : public HeroTargetingAiBehaviour {
 public:
  using HeroTargetingAiBehaviour::HeroTargetingAiBehaviour;

 private:
  Fighter candidate() const override;
};

// Chooses the target of a defender: the nearest enemy. A boss prefers the enemy with the highest threat (the
// stat Agro) among those that are very near.
class MonsterTargetingAiBehaviour : public AiBehaviour {
 public:
  using AiBehaviour::AiBehaviour;
  void update(float dt) override;

 private:
  Fighter chooseTargetForBoss();

  Patience m_patience;
};
}  // namespace AiView
