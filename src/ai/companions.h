#pragma once
#include "ai/attacks.h"
#include "ai/targeting.h"

namespace AiView {
// Lets a character fight in melee, together with its leader if it has one.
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
  void update(float dt) override;  // does nothing while the character uses a skill
};

// Lets a character shoot, from beside its leader if it has one.
class CompanionRangedAiBehaviour : public AiBehaviour {
 public:
  explicit CompanionRangedAiBehaviour(Fighter);
  void update(float dt) override;

 private:
  void moveBeside(const CharacterInstance& leader);
  void moveNear(const CharacterInstance& enemy);

  HeroTargetingAiBehaviour m_targetingAiBehaviour{Character};
  PursuitAiBehaviour m_movementBehaviour{Character};
  // The Clock::fixedTime at which the character changes its place; 0 if it stays.
  double m_seekTacticalPositionTime;
};

// Lets a decoy stand still while enemies attack it instead of the monster.
class SupportDecoyAiBehaviour : public AiBehaviour {
 public:
  using AiBehaviour::AiBehaviour;
  void update(float) override {}
};

// ---- Functions for the behaviours of helpers

// Returns the player's active monster, or null if the character is a defender.
Fighter leaderOf(const CharacterInstance&);
// Whether helpers may choose their own enemies instead of following the leader.
bool canHelpersChooseEnemies(const CharacterInstance& leader, float maxTargetDistance);
// Gives the character the same target and destination as its leader.
void copyTargetAndDestination(CharacterInstance&, const CharacterInstance& leader);
// Whether the character should reach its destination before it decides again.
bool isRepositioning(const CharacterInstance&);
// Returns a random time 2 to 2.5 seconds ahead, as a value of Clock::fixedTime.
double chooseNextMoveTime(const CharacterInstance&);
}  // namespace AiView
