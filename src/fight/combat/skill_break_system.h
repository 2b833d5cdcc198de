#pragma once
#include <optional>

#include "engine/scene/component.h"
#include "fight/characters/character_instance.h"
#include "player/characters/fighter.h"

namespace GameLogic {
class ActiveStatusEffect;
class Skill;

// Interrupts the skill that a boss is charging or has just begun, if the boss is stunned or silenced in time.
// Otherwise, the skill hits the player's monster hard.
class SkillBreakSystem : public Component {
 public:
  // A skill that the player can still interrupt.
  struct Charge {
    Fighter caster;
    double seconds;      // how long the player can interrupt the skill, in real time without pauses
    double secondsLeft;  // how much of this time is left
  };
  // Returns the skill that a boss is charging now; null if there is none.
  const Charge* activeCharge() const {
    return m_breakableSkills.empty() ? nullptr : &m_breakableSkills.back();
  }
  // Whether the skill can stun or silence a boss.
  static bool canInterruptBosses(const Skill&);
  // If the next hit is the first one of a boss's charged skill on the player's monster or on a helper,
  // returns the least damage that it must do; otherwise nothing. Call this function once for each hit.
  std::optional<double> leastDamageOfNextHit(const CharacterInstance& source, const CharacterInstance& target,
                                             const Skill*);
  // Interrupts the skill that the boss is charging or has just begun, and stuns the boss. Does nothing if
  // there is no such skill.
  void SkillBreak(CharacterInstance& boss);

 private:
  void enabled() override;
  void update() override;
  void onChargeUp(Fighter, float chargeTime, float castTime);
  void onCondition(Fighter, data::CharacterCondition, bool state);
  void onStatusEffect(Ref<ActiveStatusEffect>, Fighter);

  // A boss whose charged skill has neither hit yet nor been interrupted.
  struct Strike {
    Fighter boss;
    std::vector<Ref<const Skill>> used;  // skills that were cooling down when the charge began
    bool hasHitHelper = false;
  };

  std::vector<Charge> m_breakableSkills;
  std::vector<Strike> m_toStrike;
};
}  // namespace GameLogic
