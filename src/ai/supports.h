#pragma once
#include "ai/attacks.h"
#include "ai/targeting.h"

namespace data {
enum class PerkType : int;
}

namespace AiView {
// Lets a helper follow the player's monster and choose its own targets.
class SupportAiBehaviour : public AiBehaviour {
 public:
  explicit SupportAiBehaviour(Fighter, const std::vector<data::PerkType>& = {});
  void update(float dt) override;
  // Makes the character choose another place at its next update(), and walk there.
  void seekTacticalPosition();

 protected:
  PursuitAiBehaviour m_movementBehaviour{Character};

 private:
  virtual void chooseTarget(float dt) { m_targetingAiBehaviour.update(dt); }
  void fight(float dt);
  void moveToTacticalPosition();
  bool isSafeAndReachable(Vector3) const;

  HeroTargetingAiBehaviour m_targetingAiBehaviour{Character};
  // The Clock::fixedTime at which the helper changes its place; 0 if it stays.
  double m_seekTacticalPositionTime;
};

// Lets a helper fight in melee, and change its place after each attack.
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

// Lets a helper of the player's monster use skills in place of attacks.
class SupportSkillUseAiBehaviour : public SupportAiBehaviour {
 public:
  bool RequiredLineOfSight;

  SupportSkillUseAiBehaviour(Fighter, bool requireLineOfSight, const std::vector<data::PerkType>& = {});
  void preUpdate(float dt) override;
  void update(float dt) override;

 private:
  ManualTimer m_skillTimer;
};

// ---- Functions and limits for several behaviours of helpers
// While the monster's target is more than this many metres away, helpers only follow the monster.
constexpr float leash = 6;
// Teleports a character that is far from its leader. Returns whether it did so.
bool blinkToLeaderIfFar(CharacterInstance&);
Vector3 emptySpotAround(const CharacterInstance& character, Vector3 centre, Vector3 direction,
                        float distance);
Vector3 randomDirection();
}  // namespace AiView
