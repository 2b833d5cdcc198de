#pragma once
#include <string>
#include <vector>

#include "engine/scene/routine.h"
#include "logic/rewards/reward.h"

// Commands that bring the player new monsters, and materials for them.
namespace GameLogic {
// Draws prizes from the summoning machine. MonsterGachaRewarded reports them.
Routine<bool> CmdBuyGacha(bool isMultiGacha, bool isFree);

// Summons a monster, and returns what to show the player.
Routine<std::vector<Reward>> CmdSummonMonster(std::string monsterId);
}  // namespace GameLogic
