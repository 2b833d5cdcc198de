#pragma once
#include "ai/attacks.h"
#include "ai/targeting.h"

namespace AiView {
// Fights beside the player's monster, its leader. While the leader walks to a place or is far from its
// target, it goes with the leader. Otherwise it chooses an enemy of its own, walks behind that and attacks in
// melee.
class SupportCloneAiBehaviour : public AiBehaviour {
 public:
  using AiBehaviour::AiBehaviour;
  void update(float dt) override;

 private:
  void moveBehindTarget();

  HeroTargetingAiBehaviour m_targetingAiBehaviour{Character};
  PursuitAiBehaviour m_movementBehaviour{Character};
  bool m_seekTacticalPosition = true;
};

class CompanionMeleeAiBehaviour : public SupportCloneAiBehaviour {
 public:
  using SupportCloneAiBehaviour::SupportCloneAiBehaviour;
  void update(float dt) override;  // does nothing while a skill runs
};

// Like SupportCloneAiBehaviour, but shoots or uses skills, and changes its place every few seconds. That
// place is beside its leader. A defender has no leader, and keeps its distance from enemies instead.
class CompanionRangedAiBehaviour : public AiBehaviour {
 public:
  explicit CompanionRangedAiBehaviour(Fighter);
  void update(float dt) override;

 private:
  void moveBeside(const CharacterInstance& leader);
  void moveNear(const CharacterInstance& enemy);

  HeroTargetingAiBehaviour m_targetingAiBehaviour{Character};
  PursuitAiBehaviour m_movementBehaviour{Character};
  double m_seekTacticalPositionTime;  // when it changes its place, in fixed time; 0: not at all
};

// Does nothing: it is there to be attacked in place of the monster.
class SupportDecoyAiBehaviour : public AiBehaviour {
 public:
  using AiBehaviour::AiBehaviour;
  void update(float) override {}
};

// ---- Characters with a leader

// Returns the active monster for characters on the player's side. Defenders can have the same behaviours, but
// have no leader.
Fighter leaderOf(const CharacterInstance&);
// Whether the leader has no place to walk to, and no target that is farther away than this.
bool isEngaged(const CharacterInstance& leader, float reach);
void followOrders(CharacterInstance&, const CharacterInstance& leader);  // takes over target and destination
// Whether the character should first finish its way to a place. Not if it also has a target: then both come
// from the leader, whose order may have ended.
bool isRepositioning(const CharacterInstance&);
double nextMoveTime(const CharacterInstance&);  // when it changes its place again, in fixed time
}  // namespace AiView
