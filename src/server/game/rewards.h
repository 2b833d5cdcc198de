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
  data::ChestType type;  // decides how the game shows the reward, for example as a boss's chest
  data::RewardSourceType source;
  // The monster that gets the materials if the reward's row in the table names none.
  std::string_view monster = {};
};
// Returns the reward `id` from the table of rewards; throws a Refusal if there is none.
online::RemoteRewardData rewardOf(ServerContext&, std::string_view id, const RewardUse&);

// Adds the rewards to the profile, and rewards for new ranks to the list.
void grant(Visit&, Rewards&);

// Stores an unclaimed reward, and returns the hash with which to claim it.
std::string addPendingReward(Visit&, online::RemoteRewardData);
// Returns the rewards that the player can claim now, but at most 60 from fights.
Rewards pendingRewards(Visit&);
void sendPendingRewards(Visit&);
// Removes coins and energy from unclaimed boss chests, for a prestige.
void removeCoinsFromChests(Visit&);
// Removes the player's unclaimed rewards from fights of this hunt, and returns them.
Rewards takeUnopenedRewards(Visit&, int event);

// Adds to the answer which presents on the map the player has claimed.
void sendClaimedPresentIds(Visit&);

int& materialsOf(online::RemoteMonster&, data::EvoMaterialType);
}  // namespace server
