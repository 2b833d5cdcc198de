#pragma once
#include <string>
#include <vector>

#include "engine/scene/routine.h"
#include "logic/rewards/reward.h"

// How the player gets new monsters, and materials for them. He owns them at once, before a ceremony shows
// them.
namespace GameLogic {
// Draws once or several times from the summoning machine. With `isFree`, a single draw is free if the free
// one is due; otherwise the player pays gems. The event MonsterGachaRewarded carries the prizes.
Routine<bool> CmdBuyGacha(bool isMultiGacha, bool isFree);

// Summons a monster for its own common materials. Returns what the ceremony shows; an empty list if the
// player has too few materials or owns the monster already, or if the server refuses.
Routine<std::vector<Reward>> CmdSummonMonster(std::string monsterId);
}  // namespace GameLogic
