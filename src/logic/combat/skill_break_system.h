#pragma once
#include "engine/scene/component.h"
#include "logic/characters/character_instance.h"
#include "logic/characters/fighter.h"

namespace GameLogic {
class ActiveStatusEffect;

// Interrupts the skill that a boss is charging, if the boss is stunned or silenced in time.
class SkillBreakSystem : public Component {
 public:
  void SkillBreak(CharacterInstance& boss);  // does nothing if the boss is charging no skill

 private:
  void enabled() override;
  void update() override;
  void onChargeUp(Fighter, float chargeTime, float castTime);
  void onCondition(Fighter, data::CharacterCondition, bool state);
  void onStatusEffect(Ref<ActiveStatusEffect>, Fighter);

  struct Charge {
    Fighter caster;
    double left;  // seconds of real time, so that slow motion gives no more of it; a pause does not count
  };
  std::vector<Charge> m_breakableSkills;
};
}  // namespace GameLogic
