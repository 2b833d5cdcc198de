#pragma once
#include "ai/attacks.h"
#include "ai/targeting.h"

namespace data {
enum class PerkType : int;
}

namespace AiView {
// A helper of the player's monster. It goes with the monster, and jumps to the monster if it has fallen far
// behind. Near enemies it walks to a place of its own and chooses a target; derived classes decide how it
// attacks.
class SupportAiBehaviour : public AiBehaviour {
 public:
  explicit SupportAiBehaviour(Fighter, const std::vector<data::PerkType>& = {});
  void update(float dt) override;
  void seekTacticalPosition();  // changes its place with one of the next updates

 protected:
  PursuitAiBehaviour m_movementBehaviour{Character};

 private:
  virtual void chooseTarget(float dt) { m_targetingAiBehaviour.update(dt); }
  void fight(float dt);
  void moveToTacticalPosition();
  bool isGoodPlace(Vector3) const;

  HeroTargetingAiBehaviour m_targetingAiBehaviour{Character};
  double m_seekTacticalPositionTime;  // when it changes its place, in fixed time; 0: not at all
};

// Attacks once in melee, then changes its place.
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

// Uses skills in place of attacks, as often as it could attack.
class SupportSkillUseAiBehaviour : public SupportAiBehaviour {
 public:
  bool RequiredLineOfSight;

  SupportSkillUseAiBehaviour(Fighter, bool requireLineOfSight, const std::vector<data::PerkType>& = {});
  void preUpdate(float dt) override;
  void update(float dt) override;

 private:
  ManualTimer m_skillTimer;
};

// ---- Shared by all helpers
constexpr float leash = 6;  // if the monster's target is farther away, its helpers go with it
bool blinkToLeader(
    CharacterInstance&);  // jumps in front of the monster if it is far behind, or returns false
Vector3 emptySpotAround(const CharacterInstance& character, Vector3 centre, Vector3 direction,
                        float distance);
Vector3 randomDirection();
}  // namespace AiView
