#pragma once
#include "engine/fields/fields.h"

namespace GameLogic {
ENUM(SuperFrenzyStartMethod, UNSPECIFIED, PostRetirement)

// Starts a super frenzy, in which the squad rushes from one district to another. If it starts after a
// prestige, the player also gets a weapon, an armour and a cloak.
void CmdStartSuperFrenzy(SuperFrenzyStartMethod, int startFloor, int targetFloor);
void CmdEndSuperFrenzy();
}  // namespace GameLogic
