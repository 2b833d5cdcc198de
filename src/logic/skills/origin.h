#pragma once
#include "engine/fields/fields.h"

namespace GameLogic {
// Where a status effect comes from: a skill, a squad perk or a frenzy.
ENUM(StatusEffectOriginEnum, UNKNOWN, SKILL, PERK, BERSERK)
}  // namespace GameLogic
