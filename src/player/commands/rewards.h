#pragma once
#include <string>
#include <vector>

#include "online/records/rewards.h"
#include "player/rewards/presentation.h"

namespace data {
enum class ChestType : int;
}

namespace GameLogic {
// Gives the player a reward, and removes it from his unclaimed ones. `trackingId`: name in the statistics;
// empty: RewardID.
void CmdConsumeReward(const Reward&, const std::string& trackingId = {});

// Returns true if the player is in a hunt, but the reward's coins and energy go to his story profile.
bool isPaidOutsideCurrentHunt(const Reward&);

// Gives the player the rewards at once, because the ceremony may be interrupted. Returns what the ceremony
// shows.
std::vector<Reward> CmdGrantAndListRewards(const std::vector<online::RemoteRewardData>&, const Ceremony&);
std::vector<Reward> CmdGrantAndListRewards(const std::vector<Reward>&, const Ceremony&);

// Turns a special mystery chest into a standard one that contains only a few coins. `target` must be
// MysteryStandard. Only tests use this.
void CmdConvertReward(Reward&, data::ChestType target);

// Gives the player the monster as if he had summoned it, and adds it to the squad if there is a free slot.
// Does nothing if he has summoned it before.
void CmdGainMonster(const std::string& monsterId);
}  // namespace GameLogic
