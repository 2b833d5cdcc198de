#pragma once
#include <memory>

#include "ai/attacks.h"
#include "ai/targeting.h"

namespace AiView {
// Lets the character stand still until an enemy comes near. From then on, the character fights.
class IdleUntilWithinAggroDistanceAiBeheaviour : public AiBehaviour {
 public:
  explicit IdleUntilWithinAggroDistanceAiBeheaviour(Fighter);
  void preUpdate(float dt) override;
  void update(float dt) override;

 private:
  bool hasEnemyNearby() const;

  bool m_provoked = false;
  std::unique_ptr<AiBehaviour> m_primaryAi;
};

// Makes the character stand still until it is hurt, then attack its target. Nothing uses this behaviour yet.
class IdleUntilProvokedAiBehaviour : public AiBehaviour {
 public:
  explicit IdleUntilProvokedAiBehaviour(Fighter);
  void update(float dt) override;

 private:
  std::unique_ptr<AiBehaviour> m_attackBehaviour;
};

// Despite its name, this is the behaviour of defenders that fight in melee.
class MonsterMeleeAiBehaviour : public AiBehaviour {
 public:
  using AiBehaviour::AiBehaviour;
  void update(float dt) override;

 private:
  MonsterTargetingAiBehaviour m_targetingBehaviour{Character};
  PursuitAndMeleeAttackAiBehaviour m_attackBehaviour{Character};
  RoutineHandle m_skillRoutine;
};

// Despite its name, this is the behaviour of defenders that shoot. They use their skills without a charge
// time.
class MonsterRangedAiBehaviour : public AiBehaviour {
 public:
  using AiBehaviour::AiBehaviour;
  void update(float dt) override;

 private:
  MonsterTargetingAiBehaviour m_targetingBehaviour{Character};
  PursuitAndRangedAttackAiBehaviour m_attackBehaviour{Character};
};

class MonsterRangedToMeleeAiBehaviour : public AiBehaviour {
 public:
  using AiBehaviour::AiBehaviour;
  void update(float dt) override;

 private:
  MonsterTargetingAiBehaviour m_targetingBehaviour{Character};
  PursuitAndRangedMeleeAttackAiBehaviour m_attackBehaviour{Character};
};

// Despite its name, this is the behaviour of defenders that never walk. They use a skill at most every 3.5 s.
class MonsterFireblastAiBehaviour : public AiBehaviour {
 public:
  using AiBehaviour::AiBehaviour;
  void update(float dt) override;

 private:
  MonsterTargetingAiBehaviour m_targetingBehaviour{Character};
  ManualTimer m_blastTimer;
};

// Despite its name, this is the behaviour of defenders that never walk. They use skills in place of attacks.
class MonsterPufferAiBehaviour : public AiBehaviour {
 public:
  using AiBehaviour::AiBehaviour;
  void preUpdate(float dt) override { m_attackBehaviour.preUpdate(dt); }
  void update(float dt) override;

 private:
  MonsterTargetingAiBehaviour m_targetingBehaviour{Character};
  StationarySkillUseAiBehaviour m_attackBehaviour{Character};
};
}  // namespace AiView
