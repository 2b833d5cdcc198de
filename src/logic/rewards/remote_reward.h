#pragma once
#include "logic/rewards/reward.h"
#include "online/records/answers.h"
#include "online/records/rewards.h"

namespace GameLogic {
// These functions convert rewards from the form that the game server sends.
Reward RemoteRewardToLocalReward(const online::RemoteRewardData&);
std::vector<Reward> RemoteRewardsToLocalRewards(const std::vector<online::RemoteRewardData>&);
// Converts a reward to the form that the game server stores. Of its monsters and pets only the first one is
// kept, because there is no room for more.
online::RemoteRewardData LocalRewardToRemoteReward(const Reward&);

// Returns the offline earnings after the coins have been multiplied by the bonus of the player's monster.
online::PassiveProgress RemotePassiveProgressToLocal(online::PassiveProgress);
}  // namespace GameLogic
