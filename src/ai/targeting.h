#pragma once
#include <optional>

#include "ai/behaviour.h"

namespace AiView {
// Others may keep somebody from whom he has chosen. Then he strikes whom he can.
class Patience {
 public:
  bool isLost(const CharacterInstance&, Fighter chosen);

 private:
  double m_endsAt = 0;  // in fixed time
};

// Whom the player's monster and its helpers fight: the most threatening enemy, of equals the nearest, and
// whom it sees before all others. It stays with its target as long as the other one is hardly nearer.
class HeroTargetingAiBehaviour : public AiBehaviour {
 public:
  using AiBehaviour::AiBehaviour;
  void update(float dt) override;

 private:
  virtual Fighter candidate() const;

  Patience m_patience;
};

// A finger on the street comes first: until the monster is there it fights only who stands in its way.
class ObedientTargetingAiBehaviour : public HeroTargetingAiBehaviour {
 public:
  using HeroTargetingAiBehaviour::HeroTargetingAiBehaviour;
  void update(float dt) override;

 private:
  bool obeys();
  Fighter whoIsInTheWay() const;

  std::optional<Vector3> m_order;
  double m_givesUpAt = 0;  // in fixed time
};

// The nearest whom no web holds yet.
class SpiderTargetingBehaviour : public HeroTargetingAiBehaviour {
 public:
  using HeroTargetingAiBehaviour::HeroTargetingAiBehaviour;

 private:
  Fighter candidate() const override;
};

// Whom defenders fight: always the nearest. A boss chooses among those round him.
class MonsterTargetingAiBehaviour : public AiBehaviour {
 public:
  using AiBehaviour::AiBehaviour;
  void update(float dt) override;

 private:
  Fighter chosenByBoss();

  Patience m_patience;
};
}  // namespace AiView
