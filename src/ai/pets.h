#pragma once
#include "ai/supports.h"

namespace AiView {
// The behaviour of a helper that attacks the nearest enemy, but prefers enemies that are not caught in a web.
class SpiderPetBehaviour : public SupportMeleeAttackAiBehaviour {
 public:
  using SupportMeleeAttackAiBehaviour::SupportMeleeAttackAiBehaviour;

 private:
  void chooseTarget(float dt) override { m_spiderTargeting.update(dt); }

  SpiderTargetingBehaviour m_spiderTargeting{Character};
};

// The behaviour of a helper that chooses at random what to do: break a box in the street, attack an enemy, or
// use a skill.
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
