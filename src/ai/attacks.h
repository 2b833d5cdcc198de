#pragma once
#include "ai/pursuit.h"
#include "core/timing/manual_timer.h"

namespace AiView {
// Runs to the character's target and attacks it in melee. A character on guard (RemainInPlaceOnGuard) stays
// where it is until the target comes near.
class PursuitAndMeleeAttackAiBehaviour : public AiBehaviour {
 public:
  using AiBehaviour::AiBehaviour;
  void update(float dt) override;

 private:
  PursuitAiBehaviour m_pursuitBehaviour{Character};
};

// Runs until the character's target is in range and in sight, then shoots at it.
class PursuitAndRangedAttackAiBehaviour : public AiBehaviour {
 public:
  using AiBehaviour::AiBehaviour;
  void update(float dt) override;

 private:
  PursuitAiBehaviour m_pursuitBehaviour{Character};
};

// Shoots at a target that is far away, and attacks a near one in melee.
class PursuitAndRangedMeleeAttackAiBehaviour : public AiBehaviour {
 public:
  using AiBehaviour::AiBehaviour;
  void update(float dt) override;

 private:
  PursuitAndMeleeAttackAiBehaviour m_meleeAttackBehaviour{Character};
  PursuitAndRangedAttackAiBehaviour m_rangedAttackBehaviour{Character};
};

// For characters that never walk. Uses a skill in place of each attack, when the target is in range.
class StationarySkillUseAiBehaviour : public AiBehaviour {
 public:
  explicit StationarySkillUseAiBehaviour(Fighter);
  void preUpdate(float dt) override;
  void update(float dt) override;

 private:
  ManualTimer m_skillTimer;
};

// Returns the seconds between two attacks of the character, without buffs and other temporary effects; 0 if
// it never attacks.
float attackPeriod(const CharacterInstance&);
}  // namespace AiView
