#pragma once
#include <string>

#include "data/enums/characters.h"

namespace GameLogic {
// The squad grows stronger for coins. False if there are too few, or if it has no such stat.
bool CmdRankUpSquadStats(data::BaseStat, int rankUpCount = 1, bool free = false);
// A perk of the squad is gained, or gets better, for energy. False if there is too little, or no higher
// level.
bool CmdBuySquadPerkUpgrade(const std::string& perkId);
}  // namespace GameLogic
