#pragma once
#include "logic/characters/character_instance.h"

namespace data {
enum class SkillType : int;
}

namespace GameLogic {
// Returns the SkillType of the skill on this button. By it, perks and runestones recognise the skills that
// they change. A monster's own skill has no SkillType, so it gets the one that belongs to its button. NONE if
// the character has no buttons.
data::SkillType skillTypeOf(const CharacterInstance&, size_t button);
data::SkillType skillTypeOf(const CharacterInstance&, const Skill&);

// Returns the skill's cooldown after perks have changed it, in seconds; 0 if a perk lets the character use
// the skill again at once. `used` counts the extra charges that have been used since the last cooldown.
float cooldownWithPerks(const CharacterInstance&, const Skill&, float seconds, int& used);
// Whether the character is using a skill now that protects it from all damage.
bool isProtectedBySkill(const CharacterInstance&);
}  // namespace GameLogic
