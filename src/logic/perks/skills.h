#pragma once
#include "logic/characters/character_instance.h"

namespace data {
enum class SkillType : int;
}

namespace GameLogic {
// Returns the type by which perks and runestones know the skill at this button. Monsters' own skills have no
// such type, so they count as the type that belongs to their button. NONE if the character has no buttons.
data::SkillType skillTypeOf(const CharacterInstance&, size_t button);
data::SkillType skillTypeOf(const CharacterInstance&, const Skill&);

// Returns the cooldown in seconds with all perks; 0 if a perk allows another use at once. `used` counts these
// uses.
float cooldownWithPerks(const CharacterInstance&, const Skill&, float seconds, int& used);
// Whether the character uses a skill now that makes it immune to damage.
bool isProtectedBySkill(const CharacterInstance&);
}  // namespace GameLogic
