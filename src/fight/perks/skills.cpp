#include "fight/perks/skills.h"

#include <algorithm>

#include "data/enums/perk_type.h"
#include "data/enums/skill_type.h"
#include "engine/system/random.h"
#include "fight/buffs/buff.h"
#include "fight/characters/perks.h"
#include "fight/skills/skill.h"
#include "fight/skills/skill_processor.h"

namespace GameLogic {
using data::PerkType, data::SkillType;

SkillType skillTypeOf(const CharacterInstance& character, size_t button) {
  const auto* active = getActiveSkillInstanceForGroup(character, int(button));
  return active ? active->SkillType : SkillType::NONE;
}
SkillType skillTypeOf(const CharacterInstance& character, const Skill& skill) {
  const auto& skills = character.Skills;
  const auto found = std::ranges::find(skills, &skill, [](auto& one) { return one.get(); });
  return found == skills.end() ? SkillType::NONE : skillTypeOf(character, size_t(found - skills.begin()));
}

float cooldownWithPerks(const CharacterInstance& character, const Skill& skill, float seconds,
                        int& extraUsesSoFar) {
  const SkillType type = skillTypeOf(character, skill);
  if (type == SkillType::NONE) return seconds;
  if (extraUsesSoFar < getSkillExtraCharges(character, type)) {
    ++extraUsesSoFar;
    return 0;
  }
  extraUsesSoFar = 0;
  const float luck = type == SkillType::Implosion
                         ? getGenericModifierForPerkType(character, PerkType::ImplosionCooldownReset)
                         : 0;
  if (luck > 0 && gameRandom().fraction() < luck) return 0;
  float change = getSkillCooldownModifier(character, type);
  for (auto& buff : character.Buffs) change += buff->AllSkillsCooldownBonus;
  return seconds * std::max(0.f, 1 + change);
}

bool isProtectedBySkill(const CharacterInstance& character) {
  return std::ranges::any_of(character.Skills, [&](auto& skill) {
    const SkillType type = skill ? skillTypeOf(character, *skill) : SkillType::NONE;
    return type != SkillType::NONE && hasSkillInvulnerability(character, type) &&
           skill->SkillProcessor.GetActiveAbility(*skill);
  });
}
}  // namespace GameLogic
