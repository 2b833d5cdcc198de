#pragma once
#include "fight/characters/character_instance.h"

namespace data {
enum class SkillType : int;
}

namespace GameLogic {
// Returns the SkillType that perks and runestones use for the skill on this button; NONE if there is none.
data::SkillType skillTypeOf(const CharacterInstance&, size_t button);
data::SkillType skillTypeOf(const CharacterInstance&, const Skill&);

// Returns the cooldown with perks and buffs. Call this only when the cooldown starts: the call changes
// `extraUsesSoFar`.
float cooldownWithPerks(const CharacterInstance&, const Skill&, float seconds, int& extraUsesSoFar);
// Whether the character is using a skill now that protects it from all damage.
bool isProtectedBySkill(const CharacterInstance&);
}  // namespace GameLogic
