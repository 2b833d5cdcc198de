#pragma once
#include "logic/characters/character_instance.h"

namespace data {
enum class SkillType : int;
}

namespace GameLogic {
// Returns the SkillType by which perks and runestones name this button; NONE if the character has no buttons.
data::SkillType skillTypeOf(const CharacterInstance&, size_t button);
data::SkillType skillTypeOf(const CharacterInstance&, const Skill&);

// Returns `seconds` as perks and buffs change them. Updates `used`, the extra uses since the last cooldown.
float cooldownWithPerks(const CharacterInstance&, const Skill&, float seconds, int& used);
// Whether the character is using a skill now that protects it from all damage.
bool isProtectedBySkill(const CharacterInstance&);
}  // namespace GameLogic
