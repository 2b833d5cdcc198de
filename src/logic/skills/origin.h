#pragma once
#include "engine/fields/fields.h"

namespace GameLogic {
// Where a status effect comes from: the skill of a character, a perk of the squad, or a perk that the squad
// has only during a frenzy.
ENUM(StatusEffectOriginEnum, UNKNOWN, SKILL, PERK, BERSERK)
}  // namespace GameLogic
