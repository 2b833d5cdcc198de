#include "fight/squad/squad_strength.h"

#include <cmath>

#include "data/economy/squad.h"
#include "data/enums/resource_type.h"
#include "fight/squad/squad.h"
#include "fight/squad/squad_perk_system.h"
#include "player/binder.h"
#include "player/commands/deal.h"
#include "player/events/collection_events.h"
#include "player/profile/player.h"

namespace GameLogic {
using data::ResourceType;

bool CmdRankUpSquadStats(data::BaseStat stat, int rankUpCount, bool free) {
  Player& player = GameLogic::player();
  SquadStats& stats = player.squad.Stats;
  if (rankUpCount < 1 || !data::squadStatOf(stat)) return false;
  const int target = stats.GetStatLevel(stat) + rankUpCount;
  const double cost = free ? 0 : stats.CostToLevelUp(stat, target);
  if (!payAtOnce({.resources = {{ResourceType::Coin, cost}}})) return false;
  changeStatsKeepingHealthShares([&] { stats.SetStatLevel(stat, target); });
  // Coins are paid as a whole number, so report the price rounded up.
  player.tracking.OnSquadStatUpped(stat, target, std::ceil(cost));
  collectionEvents().SquadStatUpped(stat, rankUpCount, free);
  return true;
}

bool CmdBuySquadPerkUpgrade(const std::string& perkId) {
  SquadPerkSystem& perks = *Binder::SquadPerkSystem;
  const bool wasGained = perks.HasUnlockedPerk(perkId);
  if (perks.IsMaxedOut(perkId)) return false;
  if (!payAtOnce({.resources = {{ResourceType::Perk, perks.GetCostForPerk(perkId)}},
                  .what = (wasGained ? "UpgradeSquadPerk_" : "UnlockSquadPerk_") + perkId}))
    return false;
  perks.Gain(perkId);
  collectionEvents().PerkUpgraded(perkId, !wasGained);
  return true;
}
}  // namespace GameLogic
