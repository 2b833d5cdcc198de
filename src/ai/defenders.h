#pragma once
#include <memory>

#include "ai/attacks.h"
#include "ai/targeting.h"

namespace AiView {
// Waits until an enemy comes near. From then on it does whatever else it can.
class IdleUntilWithinAggroDistanceAiBeheaviour : public AiBehaviour {
 public:
  explicit IdleUntilWithinAggroDistanceAiBeheaviour(Fighter);
  void preUpdate(float dt) override;
  void update(float dt) override;

 private:
  bool isProvoked() const;

  bool m_provoked = false;
  std::unique_ptr<AiBehaviour> m_primaryAi;
};

// Does nothing to whoever does nothing to it.
class IdleUntilProvokedAiBehaviour : public AiBehaviour {
 public:
  explicit IdleUntilProvokedAiBehaviour(Fighter);
  void update(float dt) override;

 private:
  std::unique_ptr<AiBehaviour> m_attackBehaviour;
};

// Uses its skills as soon as they are ready, each after a warning, and strikes otherwise.
class MonsterMeleeAiBehaviour : public AiBehaviour {
 public:
  using AiBehaviour::AiBehaviour;
  void update(float dt) override;

 private:
  MonsterTargetingAiBehaviour m_targetingBehaviour{Character};
  PursuitAndMeleeAttackAiBehaviour m_attackBehaviour{Character};
  RoutineHandle m_skillRoutine;
};

// The same from afar; its skills come without a warning.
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

// Turns where it stands, and fires one great blast after the other.
class MonsterFireblastAiBehaviour : public AiBehaviour {
 public:
  using AiBehaviour::AiBehaviour;
  void update(float dt) override;

 private:
  MonsterTargetingAiBehaviour m_targetingBehaviour{Character};
  ManualTimer m_blastTimer;
};

// Stands where it is, and uses its skill on whoever comes into its reach.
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
