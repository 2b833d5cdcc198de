#pragma once
#include "engine/fields/fields.h"

namespace data {
// The animations for a monster's three skills. Those with a "b" play the same clips as those without.
ENUM(SkillAnimationType, Skill_0, Skill_1, Skill_2, Skill_0b, Skill_1b, Skill_2b)
}  // namespace data
