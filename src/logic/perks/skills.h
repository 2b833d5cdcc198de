#pragma once
#include "logic/characters/character_instance.h"

namespace data {
enum class SkillType : int;
}

namespace GameLogic {
// Perks and runestones know skills by their types, of which each button has one. The skills of monsters have
// trees instead: one counts as the type that belongs to its button. NONE for whoever has no buttons.
data::SkillType skillTypeOf(const CharacterInstance&, size_t button);
data::SkillType skillTypeOf(const CharacterInstance&, const Skill&);

// How long a skill has to wait, which can be not at all: some perks allow a further use. `used` counts those.
float cooldownByPerks(const CharacterInstance&, const Skill&, float seconds, int& used);
// Nothing hurts it while it uses some skills.
bool isProtectedBySkill(const CharacterInstance&);
}  // namespace GameLogic
