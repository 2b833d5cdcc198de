#pragma once
#include "ai/attacks.h"
#include "ai/targeting.h"

namespace AiView {
// Lets a character fight in melee. Helpers with this behaviour also follow the player's monster.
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

// Lets a character shoot at its target or use a skill, and walk to another place every few seconds.
class CompanionRangedAiBehaviour : public AiBehaviour {
 public:
  explicit CompanionRangedAiBehaviour(Fighter);
  void update(float dt) override;

 private:
  void moveNear(const CharacterInstance& enemy);

  HeroTargetingAiBehaviour m_targetingAiBehaviour{Character};
  PursuitAiBehaviour m_movementBehaviour{Character};
  // The value of Clock::fixedTime at which the character walks to another place; 0 if no such walk is
  // planned.
  double m_seekTacticalPositionTime;
};

// The behaviour of a decoy, which does nothing: enemies attack it in place of other characters.
class SupportDecoyAiBehaviour : public AiBehaviour {
 public:
  using AiBehaviour::AiBehaviour;
  void update(float) override {}
};

// Returns the active monster if the character fights for the player, otherwise null.
Fighter leaderOf(const CharacterInstance&);
// Whether helpers may choose their own enemies: not while the leader has been sent to a place, or is far from
// its target.
bool canHelpersChooseEnemies(const CharacterInstance& leader, float maxLeaderToTarget);
// Gives the character the same target and destination as its leader.
void copyTargetAndDestination(CharacterInstance&, const CharacterInstance& leader);
// Whether the character is walking to a place, and should arrive there before it makes a new decision.
bool isRepositioning(const CharacterInstance&);
// Returns a random time 2 to 2.5 seconds ahead, as a value of Clock::fixedTime.
double chooseNextMoveTime(const CharacterInstance&);
}  // namespace AiView
