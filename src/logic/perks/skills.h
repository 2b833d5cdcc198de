#pragma once
#include "logic/characters/character_instance.h"

namespace data {
enum class SkillType : int;
}

namespace GameLogic {
// Returns the SkillType that stands for the skill on this button. Perks and runestones use it to say which
// skill they improve. It depends only on the button, not on the skill that the monster has there. NONE if the
// character has no skill buttons.
data::SkillType skillTypeOf(const CharacterInstance&, size_t button);
data::SkillType skillTypeOf(const CharacterInstance&, const Skill&);

// Returns the skill's cooldown in seconds, as perks and buffs change it; 0 if a perk lets the character use
// the skill again at once. `used` counts the extra uses since the last cooldown. This function updates it.
float cooldownWithPerks(const CharacterInstance&, const Skill&, float seconds, int& used);
// Whether the character is using a skill now that protects it from all damage.
bool isProtectedBySkill(const CharacterInstance&);
}  // namespace GameLogic
