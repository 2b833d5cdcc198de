#pragma once
#include "engine/fields/fields.h"

namespace data {
// The animations that skills can play. Skill_0b plays the same clip as Skill_0, and so on.
ENUM(SkillAnimationType, Skill_0, Skill_1, Skill_2, Skill_0b, Skill_1b, Skill_2b)
}  // namespace data
