#pragma once
#include "ai/pursuit.h"
#include "core/timing/manual_timer.h"

namespace AiView {
// Runs to its target and strikes. On guard it waits until somebody comes near.
class PursuitAndMeleeAttackAiBehaviour : public AiBehaviour {
 public:
  using AiBehaviour::AiBehaviour;
  void update(float dt) override;

 private:
  PursuitAiBehaviour m_pursuitBehaviour{Character};
};

// Runs to where it sees its target, and shoots.
class PursuitAndRangedAttackAiBehaviour : public AiBehaviour {
 public:
  using AiBehaviour::AiBehaviour;
  void update(float dt) override;

 private:
  PursuitAiBehaviour m_pursuitBehaviour{Character};
};

// Shoots, but strikes whoever gets near.
class PursuitAndRangedMeleeAttackAiBehaviour : public AiBehaviour {
 public:
  using AiBehaviour::AiBehaviour;
  void update(float dt) override;

 private:
  PursuitAndMeleeAttackAiBehaviour m_meleeAttackBehaviour{Character};
  PursuitAndRangedAttackAiBehaviour m_rangedAttackBehaviour{Character};
};

// Stays where it is. As often as it could strike, it uses a skill on a target within its reach.
class StationarySkillUseAiBehaviour : public AiBehaviour {
 public:
  explicit StationarySkillUseAiBehaviour(Fighter);
  void preUpdate(float dt) override;
  void update(float dt) override;

 private:
  ManualTimer m_skillTimer;
};

// From one attack to the next, without what runs on the character for a while
float attackPeriod(const CharacterInstance&);
}  // namespace AiView
