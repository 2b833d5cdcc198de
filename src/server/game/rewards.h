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
// Returns a row of the reward table as a reward. Throws a Refusal if there is no such row.
online::RemoteRewardData rewardOf(ServerContext&, std::string_view id, const RewardUse&);

// Adds the rewards to the profile. If the player's rank rises, also grants that rank's reward, and adds it to
// the list.
void grantWithRankRewards(Visit&, Rewards&);

bool ownsPet(const online::RemotePlayerData&, std::string_view id);

// Stores a reward that the player has to claim. Returns the hash by which the game claims it.
std::string addPendingReward(Visit&, online::RemoteRewardData);
// Returns the rewards that the player can claim now, but at most 150 of those won in fights.
Rewards pendingRewards(Visit&);
void sendPendingRewards(Visit&);
// Removes coins and energy from unclaimed boss chests. At a prestige, the player loses these, too.
void removeCoinsFromBossChests(Visit&);
// Removes the player's unclaimed rewards from fights of this hunt, and returns them.
Rewards takeUnopenedRewards(Visit&, int event);

// Adds to the answer a list of the presents on the game's map that the player has already claimed.
void sendClaimedPresentIds(Visit&);
// Grants gems for presents that the player had reached, but not claimed, when a new version removed them from
// the map. Call it at each login: it grants them only once.
void payForRemovedPresents(Visit&);

int& materialsOf(online::RemoteMonster&, data::EvoMaterialType);
}  // namespace server
