#pragma once
#include "ai/attacks.h"
#include "ai/targeting.h"

namespace data {
enum class PerkType : int;
}

namespace AiView {
// Moves a character around and chooses its targets. Derived classes add the attacks.
class SupportAiBehaviour : public AiBehaviour {
 public:
  explicit SupportAiBehaviour(Fighter, const std::vector<data::PerkType>& = {});
  void update(float dt) override;
  // Makes the character walk to another place from which it can attack, at the next update() or later.
  void seekTacticalPosition();

 protected:
  PursuitAiBehaviour m_movementBehaviour{Character};

 private:
  virtual void chooseTarget(float dt) { m_targetingAiBehaviour.update(dt); }
  void fight(float dt);
  void moveToTacticalPosition();
  bool isSafeAndReachable(Vector3) const;

  HeroTargetingAiBehaviour m_targetingAiBehaviour{Character};
  // The value of Clock::fixedTime at which the helper walks to another place; 0 if no such walk is planned.
  double m_seekTacticalPositionTime;
};

// The behaviour of a helper that fights in melee. After an attack, the helper usually walks to another place.
class SupportMeleeAttackAiBehaviour : public SupportAiBehaviour {
 public:
  using SupportAiBehaviour::SupportAiBehaviour;
  void update(float dt) override;
};

class SupportRangedAttackAiBehaviour : public SupportAiBehaviour {
 public:
  using SupportAiBehaviour::SupportAiBehaviour;
  void update(float dt) override;
};

// Lets a character use skills in place of attacks.
class SupportSkillUseAiBehaviour : public SupportAiBehaviour {
 public:
  bool RequiredLineOfSight;

  SupportSkillUseAiBehaviour(Fighter, bool requireLineOfSight, const std::vector<data::PerkType>& = {});
  void preUpdate(float dt) override;
  void update(float dt) override;

 private:
  ManualTimer m_skillTimer;
};

// While the player's monster is more than this many metres away from its target, some helpers only follow the
// monster.
constexpr float leash = 6;
// Teleports the character to the player's monster if that is far away. Returns whether it does so.
bool blinkToLeaderIfFar(CharacterInstance&);
Vector3 walkableSpotFor(const CharacterInstance& character, Vector3 centre, Vector3 direction,
                        float distance);
Vector3 randomDirection();
}  // namespace AiView
