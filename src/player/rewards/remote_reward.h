#pragma once
#include "online/records/answers.h"
#include "online/records/rewards.h"
#include "player/rewards/reward.h"

namespace GameLogic::OnlineSaveLoadHelper {
// Converts a reward from the form in which the game server sends it.
Reward RemoteRewardToLocalReward(const online::RemoteRewardData&);
std::vector<Reward> RemoteRewardsToLocalRewards(const std::vector<online::RemoteRewardData>&);
// Converts a reward to the game server's form, which holds only one monster and one pet. The game does not
// use this yet.
online::RemoteRewardData LocalRewardToRemoteReward(const Reward&);

// Returns the offline earnings with the coins that the player gets: the server sends the amount without
// bonuses.
online::PassiveProgress RemotePassiveProgressToLocal(online::PassiveProgress);
}  // namespace GameLogic::OnlineSaveLoadHelper
