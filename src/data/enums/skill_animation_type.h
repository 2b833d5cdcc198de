#pragma once
#include "engine/fields/fields.h"

namespace data {
// The animations of a monster's skills; "b" is for the second movement of a skill.
ENUM(SkillAnimationType, Skill_0, Skill_1, Skill_2, Skill_0b, Skill_1b, Skill_2b)
}  // namespace data
