#pragma once
#include "ai/supports.h"

namespace AiView {
// Strikes whoever is not webbed yet, and moves on.
class SpiderPetBehaviour : public SupportMeleeAttackAiBehaviour {
 public:
  using SupportMeleeAttackAiBehaviour::SupportMeleeAttackAiBehaviour;

 private:
  void chooseTarget(float dt) override { m_spiderTargeting.update(dt); }

  SpiderTargetingBehaviour m_spiderTargeting{Character};
};

// Never does the same thing twice: it breaks a box in the street, strikes an enemy, or makes fun of all of
// them beside the monster.
class SupportCritterElfBehaviour : public AiBehaviour {
 public:
  enum class Action { None, FollowHero, TargetDungeonBoosts, TargetEnemies, Taunt };

  using AiBehaviour::AiBehaviour;
  void update(float dt) override;

 private:
  void choose();
  void act(float dt);
  void followLeader(const CharacterInstance& leader);
  void fetchBoost();
  void strikeEnemy(float dt);
  void taunt();
  void walkTo(Vector3);  // and go on there
  bool hasArrived(float reach);

  Action m_activeAction = Action::None, m_previousAction = Action::None;
  int m_activeActionStep = 0;
  HeroTargetingAiBehaviour m_enemyTargetingBehaviour{Character};
  PursuitAiBehaviour m_movementBehaviour{Character};
};
}  // namespace AiView
