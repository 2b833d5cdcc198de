#pragma once
#include "engine/fields/fields.h"

namespace GameLogic {
ENUM(SuperFrenzyStartMethod, UNSPECIFIED, PostRetirement)

// Starts a super frenzy: the squad rushes to `targetFloor`. After a prestige, the player also gets new items.
void CmdStartSuperFrenzy(SuperFrenzyStartMethod, int startFloor, int targetFloor);
void CmdEndSuperFrenzy();
}  // namespace GameLogic
