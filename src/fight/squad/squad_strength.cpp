#include "fight/squad/squad_strength.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "data/economy/squad.h"
#include "data/enums/resource_type.h"
#include "fight/squad/squad.h"
#include "fight/squad/squad_perk_system.h"
#include "player/binder.h"
#include "player/commands/deal.h"
#include "player/events/collection_events.h"
#include "player/profile/feature_locker.h"
#include "player/profile/player.h"
#include "player/tables/database.h"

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
  player.tracking.OnSquadStatUpped(stat, rankUpCount, target, std::ceil(cost));
  collectionEvents().SquadStatUpped(stat, rankUpCount, free);
  return true;
}

// The most levels that are sold at once: a server can send its players a table in which levels are free.
constexpr int mostLevels = 10'000;

int affordableSquadLevels(data::BaseStat stat) {
  const auto& prices = database<data::SquadStatLevelDatabase>();
  const double coins = player().wallet.getResourceAmount(ResourceType::Coin);
  const int present = player().squad.Stats.GetStatLevel(stat);
  int levels = 0;
  for (double cost = 0; levels < mostLevels; ++levels) {
    cost += prices.GetStatIncrease(data::BaseStat::Cost, present + levels + 1);
    if (cost > coins) break;
  }
  return levels;
}

namespace {
bool isUnlocked(const data::SquadStat& stat) {
  return !Binder::FeatureLocker || Binder::FeatureLocker->IsFeatureUnlocked(stat.feature);
}
int levelOf(const data::SquadStat& stat) { return player().squad.Stats.GetStatLevel(stat.stat); }

// Returns the highest level to which the player's coins can raise all unlocked squad stats that are below it.
int evenSquadLevel() {
  const auto& prices = database<data::SquadStatLevelDatabase>();
  double coins = player().wallet.getResourceAmount(ResourceType::Coin);
  for (int level = 0; level < mostLevels; ++level) {
    const auto rising = std::ranges::count_if(
        data::squadStats, [level](auto& one) { return isUnlocked(one) && levelOf(one) <= level; });
    coins -= double(rising) * prices.GetStatIncrease(data::BaseStat::Cost, level + 1);
    if (coins < 0) return level;
  }
  return mostLevels;
}
}  // namespace

const data::SquadStat* neglectedSquadStat(data::BaseStat than) {
  constexpr int farBehind = 20, ahead = 5;  // levels
  const int even = evenSquadLevel();
  // A player who raises a stat that is ahead already does so on purpose: leave all his coins to it.
  if (player().squad.Stats.GetStatLevel(than) > even + ahead) return nullptr;
  const data::SquadStat* lowest = nullptr;
  for (const auto& other : data::squadStats) {
    const bool isLower = !lowest || levelOf(other) < levelOf(*lowest);
    if (other.stat != than && isUnlocked(other) && isLower) lowest = &other;
  }
  return lowest && levelOf(*lowest) + farBehind <= even ? lowest : nullptr;
}

int fairSquadLevels(data::BaseStat stat) {
  if (!neglectedSquadStat(stat)) return affordableSquadLevels(stat);
  return std::max(0, evenSquadLevel() - player().squad.Stats.GetStatLevel(stat));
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
