#include "logic/commands/squad_strength.h"

#include <algorithm>

#include "data/enums/resource_type.h"
#include "logic/binder.h"
#include "logic/commands/resources.h"
#include "logic/events/collection_events.h"
#include "logic/player/player.h"
#include "logic/player/save_service.h"
#include "logic/squad/squad_perk_system.h"

namespace GameLogic {
using data::ResourceType;

bool CmdRankUpSquadStats(data::BaseStat stat, int rankUpCount, bool free) {
  Player& player = GameLogic::player();
  SquadStats& stats = player.squad.Stats;
  if (rankUpCount < 1 || !std::ranges::count(SquadStats::Stats, stat)) return false;
  const int target = stats.GetStatLevel(stat) + rankUpCount;
  const double cost = free ? 0 : stats.CostToLevelUp(stat, target);
  if (player.wallet.getResourceAmount(ResourceType::Coin) < cost) return false;
  if (cost > 0) CmdGainResources(ResourceType::Coin, -cost);
  stats.SetStatLevel(stat, target);
  player.tracking.OnSquadStatUpped(stat, target, cost);
  collectionEvents().SquadStatUpped(stat, rankUpCount, free);
  saveSoon();
  return true;
}

bool CmdBuySquadPerkUpgrade(const std::string& perkId) {
  SquadPerkSystem& perks = *Binder::SquadPerkSystem;
  const bool wasGained = perks.HasUnlockedPerk(perkId);
  if (wasGained && !perks.CanUpgradePerk(perkId)) return false;
  const int cost = perks.GetCostForPerk(perkId);
  if (cost < 0 || player().wallet.getResourceAmount(ResourceType::Perk) < cost) return false;
  if (!perks.Gain(perkId)) return false;  // nothing is paid for what does not come
  CmdGainResources(ResourceType::Perk, -cost);
  collectionEvents().PerkUpgraded(perkId, !wasGained);
  saveSoon();
  return true;
}
}  // namespace GameLogic
