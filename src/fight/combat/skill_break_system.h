#pragma once
#include "engine/scene/component.h"
#include "fight/characters/character_instance.h"
#include "player/characters/fighter.h"

namespace GameLogic {
class ActiveStatusEffect;

// Interrupts the skill that a boss is charging or has just begun, if the boss is stunned or silenced in time.
class SkillBreakSystem : public Component {
 public:
  // Interrupts the skill that the boss is charging or has just begun, and stuns the boss. Does nothing if
  // there is no such skill.
  void SkillBreak(CharacterInstance& boss);

 private:
  void enabled() override;
  void update() override;
  void onChargeUp(Fighter, float chargeTime, float castTime);
  void onCondition(Fighter, data::CharacterCondition, bool state);
  void onStatusEffect(Ref<ActiveStatusEffect>, Fighter);

  struct Charge {
    Fighter caster;
    // Seconds of real time in which the player can still interrupt the skill. They do not run during a pause.
    double secondsLeft;
  };
  std::vector<Charge> m_breakableSkills;
};
}  // namespace GameLogic
