#pragma once
#include "ai/attacks.h"
#include "ai/targeting.h"

namespace AiView {
// Fights beside the player's monster. As long as that walks or is far from its enemy, it follows the
// monster's orders; then it goes behind an enemy of its own and strikes.
class SupportCloneAiBehaviour : public AiBehaviour {
 public:
  using AiBehaviour::AiBehaviour;
  void update(float dt) override;

 private:
  void takePlaceBehindTarget();

  HeroTargetingAiBehaviour m_targetingAiBehaviour{Character};
  PursuitAiBehaviour m_movementBehaviour{Character};
  bool m_seekTacticalPosition = true;
};

class CompanionMeleeAiBehaviour : public SupportCloneAiBehaviour {
 public:
  using SupportCloneAiBehaviour::SupportCloneAiBehaviour;
  void update(float dt) override;  // one thing at a time: a clone also decides while its skills run
};

// The same from afar: it shoots for a moment, or uses a skill that is ready, changes its place and does so
// again. Its place is beside its leader; whoever has none keeps away from his enemies.
class CompanionRangedAiBehaviour : public AiBehaviour {
 public:
  explicit CompanionRangedAiBehaviour(Fighter);
  void update(float dt) override;

 private:
  void takePlaceBeside(const CharacterInstance& leader);
  void takePlaceAround(const CharacterInstance& enemy);

  HeroTargetingAiBehaviour m_targetingAiBehaviour{Character};
  PursuitAiBehaviour m_movementBehaviour{Character};
  double m_seekTacticalPositionTime;  // in fixed time; 0: it stays
};

// Does nothing but draw the defenders to itself.
class SupportDecoyAiBehaviour : public AiBehaviour {
 public:
  using AiBehaviour::AiBehaviour;
  void update(float) override {}
};

// ---- what all helpers do
// Whose orders it takes: helpers those of the player's monster. Defenders who fight like them obey nobody.
Fighter leaderOf(const CharacterInstance&);
// The monster stands, and has no enemy that is farther away than this.
bool isEngaged(const CharacterInstance& leader, float reach);
void followOrders(CharacterInstance&, const CharacterInstance& leader);  // the same aim, the same way
// Goes to a place of its own. Whoever has a target as well follows the monster, whose order may have ended.
bool hasErrand(const CharacterInstance&);
double nextMove(const CharacterInstance&);  // who has just arrived fights for a moment
}  // namespace AiView
