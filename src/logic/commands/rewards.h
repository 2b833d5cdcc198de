#pragma once
#include <string>
#include <vector>

#include "engine/scene/routine.h"
#include "logic/rewards/reward.h"
#include "online/records/answers.h"

namespace GameLogic {
// The player gets what is in the bag. The server hears of it if it wants to, and the bag no longer waits
// among the unclaimed ones.
void CmdConsumeReward(const Reward&);

// Asks the server for all that waits from there. What it hands over, with the rewards of ranks that were
// filled by it, is still to be consumed: when the player has seen it.
Routine<std::vector<Reward>> CmdClaimRewards(data::RewardSourceType);

// What the monsters earned while nobody played: nothing once it is paid.
online::PassiveProgress UnpaidEarnings();
void CmdClaimPassiveRewards();

// A monster joins the collection, and the squad if there is room.
void CmdGainMonster(const std::string& monsterId);
}  // namespace GameLogic
