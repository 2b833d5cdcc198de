#pragma once
#include <string>
#include <vector>

#include "logic/rewards/presentation.h"
#include "online/records/rewards.h"

namespace data {
enum class ChestType : int;
}

namespace GameLogic {
// Gives the player the reward's currencies, potions, pets, monsters and materials for monsters. Leaves out
// coins and energy if isPaidToStoryProfile(). Removes the reward from the unclaimed ones. If it has a `Hash`,
// reports the claim to the server.
void CmdConsumeReward(const Reward&, const std::string& trackingId = {});

// Whether the coins and energy of this reward belong to the player's story profile, although he is in a hunt
// now. The server adds them there.
bool isPaidToStoryProfile(const Reward&);

// Give the player the rewards before the ceremony, the screen that shows them. So he has them even if the
// ceremony is interrupted. Return the rewards in the form in which the ceremony shows them.
std::vector<Reward> CmdGrantRewards(const std::vector<online::RemoteRewardData>&, const Ceremony&);
std::vector<Reward> CmdGrantRewards(const std::vector<Reward>&, const Ceremony&);

// Adds the coins that perks bring for watching videos. Call it before the player is shown what a video
// brings.
void addVideoBonus(Reward&);

// If the reward is a special mystery chest and `target` is MysteryStandard, turns it into a standard chest
// with a few coins. Otherwise nothing happens. Only tests use this yet.
void CmdConvertReward(Reward&, data::ChestType target);

// Gives the player the monster as if he had summoned it, and adds it to the squad if there is a free slot.
// Nothing happens if he has summoned it before.
void CmdGainMonster(const std::string& monsterId);
}  // namespace GameLogic
