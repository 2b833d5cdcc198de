#pragma once
#include "engine/fields/fields.h"

namespace GameLogic {
ENUM(SuperFrenzyStartMethod, UNSPECIFIED, PostRetirement)

// Starts a super frenzy, during which the HUD counts up to the district `targetFloor`.
void CmdStartSuperFrenzy(SuperFrenzyStartMethod, int startFloor, int targetFloor);
void CmdEndSuperFrenzy();
}  // namespace GameLogic
