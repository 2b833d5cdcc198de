#pragma once
#include "logic/rewards/reward.h"
#include "online/records/rewards.h"

namespace GameLogic {
// What the game server grants, as a bag.
Reward RemoteRewardToLocalReward(const online::RemoteRewardData&);
std::vector<Reward> RemoteRewardsToLocalRewards(const std::vector<online::RemoteRewardData>&);
}  // namespace GameLogic
