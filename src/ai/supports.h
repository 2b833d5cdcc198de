#pragma once
#include "ai/attacks.h"
#include "ai/targeting.h"

namespace data {
enum class PerkType : int;
}

namespace AiView {
// A helper beside the player's monster. It follows the monster's orders, jumps to it from far behind, takes
// its place round the nearest enemy, and chooses whom it fights. What it does there says who derives from
// this.
class SupportAiBehaviour : public AiBehaviour {
 public:
  explicit SupportAiBehaviour(Fighter, const std::vector<data::PerkType>& = {});
  void update(float dt) override;
  void seekTacticalPosition();  // as soon as it is free

 protected:
  PursuitAiBehaviour m_movementBehaviour{Character};

 private:
  virtual void chooseTarget(float dt) { m_targetingAiBehaviour.update(dt); }
  void fight(float dt);
  void takePlace();
  bool isGoodPlace(Vector3) const;

  HeroTargetingAiBehaviour m_targetingAiBehaviour{Character};
  double m_seekTacticalPositionTime;  // in fixed time; 0: it stays
};

// Strikes once, and moves on.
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

// Uses its skill as often as it could strike.
class SupportSkillUseAiBehaviour : public SupportAiBehaviour {
 public:
  bool RequiredLineOfSight;

  SupportSkillUseAiBehaviour(Fighter, bool requireLineOfSight, const std::vector<data::PerkType>& = {});
  void preUpdate(float dt) override;
  void update(float dt) override;

 private:
  ManualTimer m_skillTimer;
};

// ---- what helpers of all kinds do
constexpr float leash = 6;            // the monster's enemy is farther away: they go along
bool blinksBack(CharacterInstance&);  // in front of the monster, from far behind it
Vector3 placeRound(const CharacterInstance& character, Vector3 centre, Vector3 direction, float distance);
Vector3 anyDirection();
}  // namespace AiView
