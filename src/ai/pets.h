#pragma once
#include "ai/supports.h"

namespace AiView {
// The behaviour of a pet that attacks the nearest visible enemy that is not caught in a web. If there is
// none, the pet attacks the nearest enemy. After each attack, it walks to another place.
class SpiderPetBehaviour : public SupportMeleeAttackAiBehaviour {
 public:
  using SupportMeleeAttackAiBehaviour::SupportMeleeAttackAiBehaviour;

 private:
  void chooseTarget(float dt) override { m_spiderTargeting.update(dt); }

  SpiderTargetingBehaviour m_spiderTargeting{Character};
};

// The behaviour of a helper that breaks a box in the street, attacks an enemy, or taunts all enemies from
// beside the monster. It chooses one of these at random, but never the same one twice in a row.
class SupportCritterElfBehaviour : public AiBehaviour {
 public:
  enum class Action { None, FollowHero, TargetDungeonBoosts, TargetEnemies, Taunt };

  using AiBehaviour::AiBehaviour;
  void update(float dt) override;

 private:
  void chooseAction();
  void continueAction(float dt);
  void followLeader(const CharacterInstance& leader);
  void continueFetchingBoost();
  void continueStrikingEnemy(float dt);
  void continueTaunting();
  // Sends the character to this place. Sets m_activeActionStep to 1, which means that it is on its way.
  void walkTo(Vector3);
  bool stopIfArrived(float reach);

  Action m_activeAction = Action::None, m_previousAction = Action::None;
  int m_activeActionStep = 0;
  HeroTargetingAiBehaviour m_enemyTargetingBehaviour{Character};
  PursuitAiBehaviour m_movementBehaviour{Character};
};
}  // namespace AiView
