#pragma once
#include "engine/fields/fields.h"

namespace GameLogic {
// For whom a skill works: a fighter, the squad, or a squad that runs wild.
ENUM(StatusEffectOriginEnum, UNKNOWN, SKILL, PERK, BERSERK)
}  // namespace GameLogic
