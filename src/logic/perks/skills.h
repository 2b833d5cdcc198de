#pragma once
#include "logic/characters/character_instance.h"

namespace data {
enum class SkillType : int;
}

namespace GameLogic {
// Returns the type of the skill on this button, by which perks and runestones know it. A monster's own skill
// has no such type, so it counts as the type that belongs to the button. NONE if the character has no
// buttons.
data::SkillType skillTypeOf(const CharacterInstance&, size_t button);
data::SkillType skillTypeOf(const CharacterInstance&, const Skill&);

// Returns the skill's cooldown after perks have changed it, in seconds; 0 if a perk lets the character use
// the skill again at once. `used` counts the additional uses since the last cooldown, without those of a
// lucky reset.
float cooldownWithPerks(const CharacterInstance&, const Skill&, float seconds, int& used);
// Whether the character is using a skill now that protects it from all damage.
bool isProtectedBySkill(const CharacterInstance&);
}  // namespace GameLogic
