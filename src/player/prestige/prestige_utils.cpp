#include "player/prestige/prestige_utils.h"

#include <algorithm>
#include <cmath>

#include "data/economy/costs.h"
#include "data/economy/prestige.h"
#include "data/economy/rewards.h"
#include "data/economy/shared_rules.h"
#include "data/enums/resource_type.h"
#include "player/tables/database.h"

namespace GameLogic::PrestigeUtils {
using data::BaseStat;

namespace {
const auto& districtMilestones() { return database<data::PrestigeDistrictMilestoneDatabase>(); }
const auto& missionMilestones() { return database<data::PrestigeMissionMilestoneDatabase>(); }

int reachedDistrictMilestone(const Player& player) {
  return data::districtMilestone(*Binder::Databases, player.progress.getCurrentFloor());
}
int reachedMissionMilestone(const Player& player) {
  return data::missionMilestone(*Binder::Databases, player.progress.CompletedZQTMissions);
}

bool raiseByOne(int& level, int reached) {
  if (level >= reached) return false;
  ++level;
  return true;
}
}  // namespace

bool IsMaxDistrictMilestone(const Player& player) {
  return player.progress.DistrictMilestoneLevel + 1 >= districtMilestones().Count();
}
bool IsMaxMissionMilestone(const Player& player) {
  return player.progress.MissionMilestoneLevel + 1 >= missionMilestones().Count();
}

int GetDistrictMilestoneReward(const Player& player, bool nextMilestone) {
  const int level = player.progress.DistrictMilestoneLevel;
  const auto* row =
      districtMilestones().GetDefinitionByIndex(level + (nextMilestone && !IsMaxDistrictMilestone(player)));
  const auto* reward = row ? tableRow<data::RewardsDatabase>(row->m_rewardId) : nullptr;
  return reward ? reward->m_currencyPrestige : 0;
}

float getMissionMilestoneMultiplier(const Player& player, bool nextMilestone) {
  const int level = player.progress.MissionMilestoneLevel;
  const auto* row =
      missionMilestones().GetDefinitionByIndex(level + (nextMilestone && !IsMaxMissionMilestone(player)));
  return row ? row->m_prestigeRewardMultiplier : 0;
}

float GetTotalPrestigeCurrencyAwardedAtPrestige(const Player& player) {
  return data::prestigeTokens(*Binder::Databases, player.progress.DistrictMilestoneLevel,
                              player.progress.MissionMilestoneLevel);
}

PrestigeReward getPrestigeReward(const Player& player) {
  const auto* reward = GetRewardsForPrestigeLevel(player.progress.getCurrentFloor());
  return {std::floor(GetTotalPrestigeCurrencyAwardedAtPrestige(player)), reward ? reward->m_potionFrenzy : 0};
}

bool UpgradeDistrictMilestone(Player& player) {
  return raiseByOne(player.progress.DistrictMilestoneLevel, reachedDistrictMilestone(player));
}
bool UpgradeMissionMilestone(Player& player) {
  return raiseByOne(player.progress.MissionMilestoneLevel, reachedMissionMilestone(player));
}
void CalculateMilestoneLevels(Player& player) {
  player.progress.DistrictMilestoneLevel = reachedDistrictMilestone(player);
  player.progress.MissionMilestoneLevel = reachedMissionMilestone(player);
}

bool BoostsEmpty(const Player& player) {
  return std::ranges::all_of(player.collection.PrestigeBuffs, [](auto& buff) { return buff.second.empty(); });
}

namespace {
int districtRequiredForPrestige(int level) {
  const auto* row = database<data::PrestigeLevelDatabase>().GetDefinitionByIndex(level);
  return row ? row->m_districtRequired : 0;
}
}  // namespace

PrestigeProgress GetPrestigeMissionProgress(const Player& player) {
  const auto* row =
      database<data::PrestigeLevelDatabase>().GetDefinitionByIndex(player.progress.PrestigeLevel);
  return {player.progress.CompletedZQTMissions, row ? row->m_missionsRequired : 0};
}
PrestigeProgress GetPrestigeDistrictProgress(const Player& player) {
  const int before = districtRequiredForPrestige(player.progress.PrestigeLevel - 1);
  return {player.progress.getCurrentFloor() - before,
          districtRequiredForPrestige(player.progress.PrestigeLevel) - before};
}
PrestigeProgress getNextDistrictMilestone(const Player& player) {
  const auto* row = districtMilestones().GetDefinitionByIndex(player.progress.DistrictMilestoneLevel + 1);
  return {player.progress.getCurrentFloor(), row ? row->m_districtRequired : 0};
}
PrestigeProgress getNextMissionMilestone(const Player& player) {
  const auto* row = missionMilestones().GetDefinitionByIndex(player.progress.MissionMilestoneLevel + 1);
  return {player.progress.CompletedZQTMissions, row ? row->m_missionsRequired : 0};
}
const data::RewardsData* GetRewardsForPrestigeLevel(int district) {
  const int level = data::districtMilestone(*Binder::Databases, district);
  const auto* row = districtMilestones().GetDefinitionByIndex(level);
  return row ? tableRow<data::RewardsDatabase>(row->m_rewardId) : nullptr;
}

float GetBuffValue(const Player& player, std::string_view buffId) {
  const auto levels = player.collection.PrestigeBuffs.find(buffId);
  float sum = 0;
  if (levels != player.collection.PrestigeBuffs.end()) {
    for (auto& level : levels->second) sum += level.Value;
  }
  return sum;
}

float GetPrestigeBuffBonus(const Player& player, BaseStat stat) {
  switch (stat) {
    case BaseStat::AttackDamage: return GetBuffValue(player, "buff_attack_damage");
    case BaseStat::CritDamage: return GetBuffValue(player, "buff_crit_damage");
    case BaseStat::SkillDamage: return GetBuffValue(player, "buff_skill_damage");
    case BaseStat::MaxHealth: return GetBuffValue(player, "buff_max_health");
    case BaseStat::SoftCurrencyForDestroying: return GetBuffValue(player, "buff_gold_from_enemies");
    default: return 0;
  }
}

int GetCostForPrestigeBuffLevel(int level) {
  return database<data::PrestigeBuffCostDatabase>().tokens(level, database<data::CostDatabase>());
}

bool canBuyBoost(const Player& player) {
  const double tokens = player.wallet.getResourceAmount(data::ResourceType::PrestigeCurrency);
  return std::ranges::any_of(player.shop.PrestigeBuffOffers, [tokens](const PrestigeBuffOffer& offer) {
    return GetCostForPrestigeBuffLevel(offer.Level) <= tokens;
  });
}

}  // namespace GameLogic::PrestigeUtils

namespace GameLogic {
namespace {
const std::vector<PrestigeBuff>& ownedLevelsOf(const Player& player, std::string_view buffId) {
  static const std::vector<PrestigeBuff> none;
  const auto levels = player.collection.PrestigeBuffs.find(buffId);
  return levels == player.collection.PrestigeBuffs.end() ? none : levels->second;
}

PrestigeBuffOffer nextLevel(const Player& player, const std::string& buffId) {
  PrestigeBuffOffer next{buffId, 1};
  for (auto& owned : ownedLevelsOf(player, buffId)) next.Level = std::max(next.Level, owned.Level + 1);
  while (std::ranges::count(player.shop.PrestigeBuffOffers, next)) ++next.Level;
  return next;
}
}  // namespace

bool isOwned(const Player& player, const PrestigeBuffOffer& offer) {
  return std::ranges::count(ownedLevelsOf(player, offer.BuffId), offer.Level, &PrestigeBuff::Level) > 0;
}

bool isBuffLevelInTables(const PrestigeBuffOffer& offer) {
  return data::isBoostLevelForSale(*Binder::Databases, offer.BuffId, offer.Level);
}

void GenerateNewPrestigeBuffOffers(Player& player, const PrestigeBuffOffer& lastPurchased) {
  const auto& order = database<data::PrestigeBuffOrderDatabase>();
  auto& offers = player.shop.PrestigeBuffOffers;
  // Find the last offer's row now, before the offer may be removed: new offers come from the next rows.
  int last = -1;
  if (!offers.empty()) {
    const auto row = std::ranges::find(order, offers.back().BuffId, &data::PrestigeBuffOrderData::m_id);
    if (row != order.end()) last = static_cast<int>(row - order.begin());
  }
  std::erase_if(offers, [&](auto& offer) {
    return offer == lastPurchased || isOwned(player, offer) || !isBuffLevelInTables(offer);
  });
  for (int tried = 0; offers.size() < CONCURRENT_PRESTIGE_BUFF_OFFERS && tried < order.Count(); ++tried) {
    last = (last + 1) % order.Count();
    const auto offer = nextLevel(player, order.Definitions()[static_cast<size_t>(last)].m_id);
    if (!isBuffLevelInTables(offer)) continue;
    offers.push_back(offer);
    tried = -1;
  }
  if (!lastPurchased.BuffId.empty()) player.shop.LastPurchasedPrestigeBuff = lastPurchased;
}
}  // namespace GameLogic
