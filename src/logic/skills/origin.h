#pragma once
#include "engine/fields/fields.h"

namespace GameLogic {
// Where a status effect comes from: a character's skill, a perk of the squad, or a perk from a frenzy.
ENUM(StatusEffectOriginEnum, UNKNOWN, SKILL, PERK, BERSERK)
}  // namespace GameLogic
