#pragma once
#include "engine/fields/fields.h"

namespace GameLogic {
ENUM(SuperFrenzyStartMethod, UNSPECIFIED, PostRetirement)

// Lets the monster rush through the districts up to `targetFloor`.
void CmdStartSuperFrenzy(SuperFrenzyStartMethod, int startFloor, int targetFloor);
void CmdEndSuperFrenzy();
}  // namespace GameLogic
