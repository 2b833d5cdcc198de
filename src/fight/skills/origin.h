#pragma once
#include "engine/fields/fields.h"

namespace GameLogic {
// Where a status effect comes from. PERK: a perk of the squad, or a rule of a hunt. BERSERK: a perk from a
// frenzy.
ENUM(StatusEffectOriginEnum, UNKNOWN, SKILL, PERK, BERSERK)
}  // namespace GameLogic
