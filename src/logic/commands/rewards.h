#pragma once
#include <string>
#include <vector>

#include "logic/rewards/presentation.h"
#include "online/records/rewards.h"

namespace data {
enum class ChestType : int;
}

namespace GameLogic {
// The player gets what is in the bag, and it no longer waits among the unclaimed ones. The server hears of it
// if it wants to.
void CmdConsumeReward(const Reward&, const std::string& trackingId = {});

// In a hunt the coins and energy of what belongs to the story go to the purse there.
bool isPaidInCity(const Reward&);

// What an answer of the server brings is the player's at once: whatever happens to the ceremony, nothing is
// lost. Gives back what the ceremony shows.
std::vector<Reward> CmdGrantRewards(const std::vector<online::RemoteRewardData>&, const Ceremony&);
std::vector<Reward> CmdGrantRewards(const std::vector<Reward>&, const Ceremony&);

// Some perks let videos pay more coins: what is promised for one has them already.
void addVideoBonus(Reward&);

// A special mystery chest becomes a plain one, with a few coins.
void CmdConvertReward(Reward&, data::ChestType target);

// A monster joins the collection, and the squad if there is room.
void CmdGainMonster(const std::string& monsterId);
}  // namespace GameLogic
