#pragma once
#include <optional>

#include "ai/behaviour.h"

namespace AiView {
// Says when a character should give up a target that it cannot reach.
class Patience {
 public:
  // Whether the chosen target has been out of the character's range for 1.5 seconds.
  bool shouldGiveUp(const CharacterInstance&, Fighter chosen);

 private:
  // The Clock::fixedTime from which on shouldGiveUp() returns true.
  double m_endsAt = 0;
};

// Chooses which enemy the player's monster or a helper attacks.
class HeroTargetingAiBehaviour : public AiBehaviour {
 public:
  using AiBehaviour::AiBehaviour;
  void update(float dt) override;

 private:
  virtual Fighter candidate() const;

  Patience m_patience;
};

// Chooses the target of a monster that obeys the player's taps.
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

// Chooses the nearest enemy, but prefers those that are not caught in a web.
class SpiderTargetingBehaviour : public HeroTargetingAiBehaviour {
 public:
  using HeroTargetingAiBehaviour::HeroTargetingAiBehaviour;

 private:
  Fighter candidate() const override;
};

// Despite its name, chooses the target of a defender.
class MonsterTargetingAiBehaviour : public AiBehaviour {
 public:
  using AiBehaviour::AiBehaviour;
  void update(float dt) override;

 private:
  Fighter chooseTargetForBoss();

  Patience m_patience;
};
}  // namespace AiView
