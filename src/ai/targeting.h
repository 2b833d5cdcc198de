#pragma once
#include <optional>

#include "ai/behaviour.h"

namespace AiView {
// Tells when a character should give up its target, because others keep it from getting there. It then
// attacks an enemy in range instead.
class Patience {
 public:
  bool isLost(const CharacterInstance&, Fighter chosen);  // out of range for 1.5 seconds

 private:
  double m_endsAt = 0;  // in fixed time
};

// Chooses the target of the player's monster and its helpers: of the enemies in sight the one with the
// highest agro, and of equals the nearest. If none is in sight, the same among all. Keeps the old target if
// the new one is about equally far away.
class HeroTargetingAiBehaviour : public AiBehaviour {
 public:
  using AiBehaviour::AiBehaviour;
  void update(float dt) override;

 private:
  virtual Fighter candidate() const;

  Patience m_patience;
};

// Obeys the player's taps on the street: until the monster has arrived there, it attacks only enemies in its
// way.
class ObedientTargetingAiBehaviour : public HeroTargetingAiBehaviour {
 public:
  using HeroTargetingAiBehaviour::HeroTargetingAiBehaviour;
  void update(float dt) override;

 private:
  bool obeys();
  Fighter findBlockingEnemy() const;

  std::optional<Vector3> m_order;
  double m_givesUpAt = 0;  // in fixed time
};

// Chooses the nearest enemy in sight that is not caught in a web yet; if there is none, the nearest of all.
class SpiderTargetingBehaviour : public HeroTargetingAiBehaviour {
 public:
  using HeroTargetingAiBehaviour::HeroTargetingAiBehaviour;

 private:
  Fighter candidate() const override;
};

// Chooses the target of defenders: always the nearest enemy. A boss chooses the one with the highest agro
// within its reach.
class MonsterTargetingAiBehaviour : public AiBehaviour {
 public:
  using AiBehaviour::AiBehaviour;
  void update(float dt) override;

 private:
  Fighter findBossTarget();

  Patience m_patience;
};
}  // namespace AiView
