#pragma once
#include "logic/rewards/reward.h"
#include "online/records/answers.h"
#include "online/records/rewards.h"

namespace GameLogic {
// What the game server grants, as a bag.
Reward RemoteRewardToLocalReward(const online::RemoteRewardData&);
std::vector<Reward> RemoteRewardsToLocalRewards(const std::vector<online::RemoteRewardData>&);
// And back, with the first of its monsters and pets: a grant has room for one.
online::RemoteRewardData LocalRewardToRemoteReward(const Reward&);

// What was earned while the game was closed, with the player's own coin bonuses.
online::PassiveProgress RemotePassiveProgressToLocal(online::PassiveProgress);
}  // namespace GameLogic
