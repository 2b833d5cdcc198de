#pragma once
#include "engine/fields/fields.h"

namespace data {
// The animations for a monster's three skills. Skill_0b, Skill_1b and Skill_2b are for the second movement
// that some skills have.
ENUM(SkillAnimationType, Skill_0, Skill_1, Skill_2, Skill_0b, Skill_1b, Skill_2b)
}  // namespace data
