#pragma once
#include <string>

#include "data/enums/characters.h"

namespace GameLogic {
// The squad grows stronger for coins. Whoever runs it has asked whether there are enough.
void CmdRankUpSquadStats(data::BaseStat, int rankUpCount = 1, bool free = false);
// A perk of the squad is gained, or gets better, for energy. False if there is too little, or no higher
// level.
bool CmdBuySquadPerkUpgrade(const std::string& perkId);
}  // namespace GameLogic
