#pragma once
#include "logic/rewards/reward.h"
#include "online/records/answers.h"
#include "online/records/rewards.h"

namespace GameLogic {
// RemoteRewardToLocalReward() and RemoteRewardsToLocalRewards() convert rewards from the form in which the
// game server sends them.
Reward RemoteRewardToLocalReward(const online::RemoteRewardData&);
std::vector<Reward> RemoteRewardsToLocalRewards(const std::vector<online::RemoteRewardData>&);
// Converts a reward to the game server's form, which has space for only one monster and one pet. The game
// does not use this yet.
online::RemoteRewardData LocalRewardToRemoteReward(const Reward&);

// Returns the offline earnings with the coins that this player gets: twice the amount that the server has
// sent, multiplied by the coin bonus of his active monster.
online::PassiveProgress RemotePassiveProgressToLocal(online::PassiveProgress);
}  // namespace GameLogic
