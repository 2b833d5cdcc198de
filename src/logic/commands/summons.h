#pragma once
#include <string>
#include <vector>

#include "engine/scene/routine.h"
#include "logic/rewards/reward.h"

// How new monsters come. What they bring is the player's at once, and still to be shown.
namespace GameLogic {
// Draws from the summoning machine, for gems, or for nothing when the time for it has come: a free draw that
// is not there yet is a paid one. MonsterGachaRewarded brings the prizes.
Routine<bool> CmdBuyGacha(bool isMultiGacha, bool isFree);

// For common materials of its own. Gives back what a ceremony shows; nothing if the server refuses.
Routine<std::vector<Reward>> CmdSummonMonster(std::string monsterId);
}  // namespace GameLogic
