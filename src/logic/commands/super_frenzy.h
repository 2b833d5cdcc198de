#pragma once
#include "engine/fields/fields.h"

namespace GameLogic {
ENUM(SuperFrenzyStartMethod, UNSPECIFIED, PostRetirement)

// Fast play from one district to another. After a prestige it comes with a weapon, an armour and a cloak.
void CmdStartSuperFrenzy(SuperFrenzyStartMethod, int startFloor, int targetFloor);
void CmdEndSuperFrenzy();
}  // namespace GameLogic
