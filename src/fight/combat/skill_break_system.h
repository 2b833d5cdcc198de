#pragma once
#include <vector>

#include "engine/scene/component.h"
#include "fight/characters/character_instance.h"
#include "player/characters/fighter.h"

namespace GameLogic {
class ActiveStatusEffect;

// Interrupts the skill that a boss is charging or has just begun, if a stun or silence hits the boss in time.
// Otherwise, the skill hits like any other blow.
class SkillBreakSystem : public Component {
 public:
  // A skill that can still be interrupted.
  struct ActiveBreakableSkill {
    Fighter Caster;
    double BreakableTime;           // for how many seconds of real time the player can interrupt the skill
    double BreakableTimeRemaining;  // how many of these seconds are left
  };
  // Returns the skill that a boss is charging now; null if there is none.
  const ActiveBreakableSkill* activeCharge() const;
  // Whether a stun or silence would interrupt a skill of this boss now.
  bool CanBossBeInteruppted(const CharacterInstance& boss) const;
  // Interrupts the skill that the boss is charging or has just begun, and stuns the boss. Does nothing if
  // there is no such skill.
  void SkillBreak(CharacterInstance& boss);

 private:
  void enabled() override;
  void update() override;
  void SkillChargeUpStarted(Fighter, float chargeTime, float castTime);
  void OnSkillStatusEffectStarted(Ref<ActiveStatusEffect>, Fighter);

  std::vector<ActiveBreakableSkill> m_breakableSkills;
};
}  // namespace GameLogic
