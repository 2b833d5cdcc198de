#pragma once
#include "logic/characters/character_instance.h"

namespace data {
enum class SkillType : int;
}

namespace GameLogic {
// Returns the SkillType by which perks and runestones name this skill button, whatever skill the monster has
// there. NONE if the character has no buttons.
data::SkillType skillTypeOf(const CharacterInstance&, size_t button);
data::SkillType skillTypeOf(const CharacterInstance&, const Skill&);

// Returns the skill's cooldown after perks and buffs have changed `seconds`. Updates `used`, the number of
// extra uses since the last cooldown.
float cooldownWithPerks(const CharacterInstance&, const Skill&, float seconds, int& used);
// Whether the character is using a skill now that protects it from all damage.
bool isProtectedBySkill(const CharacterInstance&);
}  // namespace GameLogic
