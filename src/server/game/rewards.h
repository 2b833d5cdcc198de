#pragma once
#include "data/enums/rewards.h"
#include "online/records/account.h"
#include "server/game/visit.h"

namespace data {
enum class ChestType : int;
enum class RewardSourceType : int;
}  // namespace data

namespace server {
using Rewards = std::vector<online::RemoteRewardData>;

struct RewardUse {
  data::ChestType type;  // how the reward is shown
  data::RewardSourceType source;
  std::string_view monster = {};  // gets the materials if the row names no monster
};
// Returns a row of the reward table as a reward. Throws a Refusal if there is no such row.
online::RemoteRewardData rewardOf(ServerContext&, std::string_view id, const RewardUse&);

// Adds the rewards to the profile. If the player reaches a new rank by that, its reward is added to the
// profile and to the list, too.
void grant(Visit&, Rewards&);

// Stores a reward that the player has to claim. He claims it by its hash, when he opens it.
std::string addPending(Visit&, online::RemoteRewardData);  // returns the hash
Rewards pendingRewards(Visit&);                            // that the player can claim in the current run
void sendPendingRewards(Visit&);
// Removes coins and energy from the unclaimed chests of the run that is played, because they end with the
// run.
void removeCoinsFromChests(Visit&);
// Removes and returns the rewards that were won in this hunt and never claimed.
Rewards takeUnopenedRewards(Visit&, int event);

void sendClaimedPresents(Visit&);  // the gifts of the road map that are claimed

int& materialsOf(online::RemoteMonster&, data::EvoMaterialType);
}  // namespace server
