#pragma once
#include <string>

#include "logic/rewards/reward.h"

namespace GameLogic {
// The player gets what is in the bag. The server hears of it if it wants to, and the bag no longer waits
// among the unclaimed ones.
void CmdConsumeReward(const Reward&);

// A monster joins the collection, and the squad if there is room.
void CmdGainMonster(const std::string& monsterId);
}  // namespace GameLogic
