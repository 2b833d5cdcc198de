#pragma once
#include <string>

#include "data/enums/characters.h"

namespace GameLogic {
// Raises a stat of the whole squad, for coins unless `free`. Returns false if that is not possible.
bool CmdRankUpSquadStats(data::BaseStat, int rankUpCount = 1, bool free = false);
// Unlocks a squad perk or raises its level, for energy. Returns false if that is not possible.
bool CmdBuySquadPerkUpgrade(const std::string& perkId);
}  // namespace GameLogic
