#pragma once
#include <string>
#include <vector>

#include "engine/scene/routine.h"
#include "player/rewards/reward.h"

// How the player gets new monsters, and materials for them. He owns them at once, before a ceremony shows
// them.
namespace GameLogic {
// Buys one or ten summons from the machine; `isFree` asks for the free one. Returns false if that fails. The
// event MonsterGachaRewarded contains the prizes.
Routine<bool> CmdBuyGacha(bool isMultiGacha, bool isFree);

// Summons a monster, and pays with its common materials. Returns what to show the player; nothing if the
// summon fails.
Routine<std::vector<Reward>> CmdSummonMonster(std::string monsterId);
}  // namespace GameLogic
