#pragma once
#include <string>
#include <vector>

#include "logic/rewards/presentation.h"
#include "online/records/rewards.h"

namespace data {
enum class ChestType : int;
}

namespace GameLogic {
// Gives the player the reward, and removes it from the unclaimed ones. Leaves out coins and energy if
// isPaidToStoryProfile().
void CmdConsumeReward(const Reward&, const std::string& trackingId = {});

// Whether the coins and energy of this reward belong to the player's story profile, although he is in a hunt
// now. The server adds them there.
bool isPaidToStoryProfile(const Reward&);

// Give the player the rewards at once, so that he has them even if the ceremony on the screen is interrupted.
// Return what the ceremony shows.
std::vector<Reward> CmdGrantRewards(const std::vector<online::RemoteRewardData>&, const Ceremony&);
std::vector<Reward> CmdGrantRewards(const std::vector<Reward>&, const Ceremony&);

// Adds the coins that perks bring for watching videos. Call it before the player is shown what a video
// brings.
void addVideoBonus(Reward&);

// Turns a special mystery chest into a standard one with a few coins, if `target` is MysteryStandard. Only
// tests use this yet.
void CmdConvertReward(Reward&, data::ChestType target);

// Gives the player the monster as if he had summoned it, and adds it to the squad if there is a free slot.
// Nothing happens if he has summoned it before.
void CmdGainMonster(const std::string& monsterId);
}  // namespace GameLogic
