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
  data::ChestType type;  // how it is shown
  data::RewardSourceType source;
  std::string_view monster = {};  // for whom materials are, where the row names nobody
};
// A row of the table, as a grant. An id that is no row refuses.
online::RemoteRewardData rewardOf(World&, std::string_view id, const RewardUse&);

// Puts what is given at once into the profile. A rank that this fills adds its own reward to the list.
void grant(Visit&, Rewards&);

// Rewards that wait for the player to open them have a hash. Opening one claims it.
std::string addPending(Visit&, online::RemoteRewardData);  // gives its hash
Rewards pendingRewards(Visit&);                            // that the player can open where he is now
void sendPendingRewards(Visit&);
void emptyBossChests(Visit&);  // of the run that is played: its coins and energy end with it
Rewards takeUnopenedRewards(Visit&, int event);  // that nobody has opened in this hunt, and never will

void sendClaimedPresents(Visit&);  // along the road, that have been taken

int& materialsOf(online::RemoteMonster&, data::EvoMaterialType);
}  // namespace server
