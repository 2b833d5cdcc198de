#pragma once
#include "engine/scene/component.h"
#include "logic/characters/character_instance.h"
#include "logic/characters/fighter.h"

namespace GameLogic {
class ActiveStatusEffect;

// A boss that winds up a skill can be broken out of it: by a stun, or whatever silences him, while he
// charges.
class SkillBreakSystem : public Component {
 public:
  void SkillBreak(CharacterInstance& boss);  // nothing if he charges no skill

 private:
  void enabled() override;
  void update() override;
  void onChargeUp(Fighter, float chargeTime, float castTime);
  void onCondition(Fighter, data::CharacterCondition, bool state);
  void onStatusEffect(Ref<ActiveStatusEffect>, Fighter);

  struct Charge {
    Fighter caster;
    double left;  // in real time: slow motion gives no more of it, but a pause or a menu takes nothing away
  };
  std::vector<Charge> m_breakableSkills;
};
}  // namespace GameLogic
