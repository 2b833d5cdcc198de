#pragma once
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
    // Seconds of real time for interrupting the skill: all of them, and those that are left. They do not run
    // during a pause.
    double seconds, secondsLeft;
  };
  // Returns the skill that a boss is charging now; null if there is none.
  const Charge* activeCharge() const {
    return m_breakableSkills.empty() ? nullptr : &m_breakableSkills.back();
  }
  // Whether the skill can stun or silence a boss.
  static bool canInterruptBosses(const Skill&);
  // Returns the least damage that the first hit of a boss's charged skill does to the player's monster. For
  // all other hits it is 0, also for late hits of a skill that the boss used before.
  double leastDamage(const CharacterInstance& source, const CharacterInstance& target, const Skill*);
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
  };

  std::vector<Charge> m_breakableSkills;
  std::vector<Strike> m_toStrike;
};
}  // namespace GameLogic
