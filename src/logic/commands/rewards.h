#pragma once
#include <string>
#include <vector>

#include "logic/rewards/presentation.h"
#include "online/records/rewards.h"

namespace data {
enum class ChestType : int;
}

namespace GameLogic {
// Gives the player the reward, and removes it from the unclaimed ones.
void CmdConsumeReward(const Reward&, const std::string& trackingId = {});

// Whether the server pays the reward's coins and energy into the story profile, not the hunt's.
bool isPaidToStoryProfile(const Reward&);

// Gives the player the rewards at once, and returns what a ceremony shows.
std::vector<Reward> CmdGrantRewards(const std::vector<online::RemoteRewardData>&, const Ceremony&);
std::vector<Reward> CmdGrantRewards(const std::vector<Reward>&, const Ceremony&);

// Adds the coins that perks bring for videos. Call it before you show the reward.
void addVideoBonus(Reward&);

// Turns a special mystery chest into a standard one. Only tests use this yet.
void CmdConvertReward(Reward&, data::ChestType target);

// Gives the player the monster, and adds it to the squad if a slot is free.
void CmdGainMonster(const std::string& monsterId);
}  // namespace GameLogic
