#pragma once
#include "ai/pursuit.h"
#include "core/timing/manual_timer.h"

namespace AiView {
// Lets the character run to its target and attack it in melee.
class PursuitAndMeleeAttackAiBehaviour : public AiBehaviour {
 public:
  using AiBehaviour::AiBehaviour;
  void update(float dt) override;

 private:
  PursuitAiBehaviour m_pursuitBehaviour{Character};
};

// Lets the character run to its target and shoot at it.
class PursuitAndRangedAttackAiBehaviour : public AiBehaviour {
 public:
  using AiBehaviour::AiBehaviour;
  void update(float dt) override;

 private:
  PursuitAiBehaviour m_pursuitBehaviour{Character};
};

// Lets the character shoot at a target that is far away, and attack a near one in melee.
class PursuitAndRangedMeleeAttackAiBehaviour : public AiBehaviour {
 public:
  using AiBehaviour::AiBehaviour;
  void update(float dt) override;

 private:
  PursuitAndMeleeAttackAiBehaviour m_meleeAttackBehaviour{Character};
  PursuitAndRangedAttackAiBehaviour m_rangedAttackBehaviour{Character};
};

// The behaviour of a character that never walks. It uses skills in place of attacks.
class StationarySkillUseAiBehaviour : public AiBehaviour {
 public:
  explicit StationarySkillUseAiBehaviour(Fighter);
  void preUpdate(float dt) override;
  void update(float dt) override;

 private:
  ManualTimer m_skillTimer;
};
}  // namespace AiView
