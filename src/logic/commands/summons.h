#pragma once
#include <string>
#include <vector>

#include "engine/scene/routine.h"
#include "logic/rewards/reward.h"

// How the player gets new monsters, and materials for them. He owns them at once, before a ceremony shows
// them.
namespace GameLogic {
// Draws from the summoning machine, for gems or free. If the free draw is not due yet, the player pays
// although `isFree` is set. The event MonsterGachaRewarded carries the prizes.
Routine<bool> CmdBuyGacha(bool isMultiGacha, bool isFree);

// Summons a monster for its own common materials. Returns what the ceremony shows; an empty list if the
// player has too few materials or owns the monster already, or if the server refuses.
Routine<std::vector<Reward>> CmdSummonMonster(std::string monsterId);
}  // namespace GameLogic
