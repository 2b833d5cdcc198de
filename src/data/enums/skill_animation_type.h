#pragma once
#include "engine/fields/fields.h"

namespace data {
// A monster's three skills, and their second movements.
ENUM(SkillAnimationType, Skill_0, Skill_1, Skill_2, Skill_0b, Skill_1b, Skill_2b)
}  // namespace data
