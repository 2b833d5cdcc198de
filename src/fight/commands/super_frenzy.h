#pragma once
#include "engine/fields/fields.h"

namespace GameLogic {
ENUM(SuperFrenzyStartMethod, UNSPECIFIED, PostRetirement)

// Starts a super frenzy: the HUD counts up districts from `startFloor` to `targetFloor`, although the squad
// stays in one district. Gives the squad's items at least the rank BalancedItemRank(). With PostRetirement,
// the player also gets new items.
void CmdStartSuperFrenzy(SuperFrenzyStartMethod, int startFloor, int targetFloor);
void CmdEndSuperFrenzy();
}  // namespace GameLogic
