#pragma once
#include <string>

#include "data/enums/characters.h"

namespace GameLogic {
// Raises a stat of the whole squad, for coins or, with `free`, for nothing. Returns false if the player has
// too few coins, or if squads have no such stat.
bool CmdRankUpSquadStats(data::BaseStat, int rankUpCount = 1, bool free = false);
// Unlocks a squad perk, or raises its level, for energy. Returns false if the player has too little energy,
// or if the perk has its highest level.
bool CmdBuySquadPerkUpgrade(const std::string& perkId);
}  // namespace GameLogic
