#pragma once
#include <string>

#include "data/enums/characters.h"

namespace data {
struct SquadStat;
}

namespace GameLogic {
// Raises a stat of the whole squad, for coins unless `free`. Returns false if that is not possible.
bool CmdRankUpSquadStats(data::BaseStat, int rankUpCount = 1, bool free = false);
// Returns how many further levels of this stat the player's coins can pay for.
int affordableSquadLevels(data::BaseStat);
// Returns the lowest other squad stat if it would stay far behind, although the player's coins can raise it.
// Returns null if there is none, or if `than` is ahead of what all stats can reach.
const data::SquadStat* neglectedSquadStat(data::BaseStat than);
// Returns how many further levels of this stat the player should buy at once: all that his coins can pay for,
// but if another stat is neglected, only so many that this one can reach the same level.
int fairSquadLevels(data::BaseStat);
// Unlocks a squad perk or raises its level, for energy. Returns false if that is not possible.
bool CmdBuySquadPerkUpgrade(const std::string& perkId);
}  // namespace GameLogic
