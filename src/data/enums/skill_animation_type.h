#pragma once
#include "engine/fields/fields.h"

namespace data {
// The animations that skills can play. No skill uses the last three yet.
ENUM(SkillAnimationType, Skill_0, Skill_1, Skill_2, Skill_0b, Skill_1b, Skill_2b)
}  // namespace data
