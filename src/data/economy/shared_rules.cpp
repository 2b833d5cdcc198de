#include "data/economy/shared_rules.h"

#include <algorithm>

#include "data/balance/curves.h"
#include "data/characters/monsters.h"
#include "data/economy/costs.h"
#include "data/economy/prestige.h"
#include "data/economy/rewards.h"
#include "data/economy/squad.h"
#include "data/economy/summons.h"
#include "data/world/boss_hunts.h"
#include "data/world/maps.h"

namespace data {
namespace {
CostData costWithId(const DatabaseSystem& tables, std::string_view id) {
  const auto* cost = tables.GetDatabase<CostDatabase>().GetDefinitionByStringId(id);
  return cost ? *cost : CostData{};
}
}  // namespace

int potionsForLevel(const DatabaseSystem& tables, int level) {
  return costWithId(tables, tables.GetDatabase<MonsterLevelDatabase>().GetMonsterLevelData(level).m_costId)
      .m_potionXp;
}
bool isHighestLevel(const DatabaseSystem& tables, int level) {
  return level + 1 >= tables.GetDatabase<MonsterLevelDatabase>().Levels();
}

EnhancementCost costOfNextStep(const DatabaseSystem& tables, int step) {
  const auto* next = tables.GetDatabase<MonsterEvoDatabase>().GetDefinitionByIndex(step);
  if (!next) return {};
  const CostData cost = costWithId(tables, next->m_costId);
  return {cost.m_evoMaterial, cost.m_evoMaterialMonster};
}
EvoMaterials breakDownForSummoning(const DatabaseSystem& tables, const EvoMaterials& materials) {
  return Crafting(tables).BreakDownToCommon(materials, costOfNextStep(tables, 0).count);
}

std::vector<std::string> newMonstersInSummons(const DatabaseSystem& tables,
                                              const std::function<bool(const std::string& id)>& isSummoned) {
  std::vector<std::string> monsters;
  for (auto& monster : tables.GetDatabase<GachaContentsMonstersDatabase>()) {
    if (monster.m_isUsed && !isSummoned(monster.m_id)) monsters.push_back(monster.m_id);
  }
  return monsters;
}

int experienceForNextRank(const DatabaseSystem& tables, int rank) {
  const auto& ranks = tables.GetDatabase<PlayerLevelDatabase>();
  const auto* row = rank < ranks.Levels() ? ranks.GetDefinitionByIndex(rank) : nullptr;
  return row ? row->m_xpRequired : 0;
}
bool hasExperienceForNextRank(const DatabaseSystem& tables, int rank, double experience) {
  const int needed = experienceForNextRank(tables, rank);
  return needed > 0 && experience >= needed;
}

double coinsOfDefenders(const DatabaseSystem& tables, int district, int count, double bonusFactor) {
  return App::ConfigMeta::doubledCoinsWithBonus(
      App::ConfigMeta::MinionCoinDropCurve(tables.GetDatabase<DistrictSoftCurrencyDatabase>(), district),
      count, bonusFactor);
}

int districtMilestone(const DatabaseSystem& tables, int district) {
  return lastReachedMilestone(tables.GetDatabase<PrestigeDistrictMilestoneDatabase>(),
                              &PrestigeDistrictMilestoneData::m_districtRequired, district);
}
int missionMilestone(const DatabaseSystem& tables, int missions) {
  return lastReachedMilestone(tables.GetDatabase<PrestigeMissionMilestoneDatabase>(),
                              &PrestigeMissionMilestoneData::m_missionsRequired, missions);
}
float prestigeTokens(const DatabaseSystem& tables, int districtMilestone, int missionMilestone) {
  const auto* reached =
      tables.GetDatabase<PrestigeDistrictMilestoneDatabase>().GetDefinitionByIndex(districtMilestone);
  const auto* factor =
      tables.GetDatabase<PrestigeMissionMilestoneDatabase>().GetDefinitionByIndex(missionMilestone);
  const auto* reward =
      reached ? tables.GetDatabase<RewardsDatabase>().GetDefinitionByStringId(reached->m_rewardId) : nullptr;
  return reward && factor
             ? static_cast<float>(reward->m_currencyPrestige) * factor->m_prestigeRewardMultiplier
             : 0;
}

bool isBoostLevelForSale(const DatabaseSystem& tables, std::string_view boostId, int level) {
  const auto* boost = tables.GetDatabase<PrestigeBuffOrderDatabase>().GetDefinitionByStringId(boostId);
  return boost && level >= 1 && (boost->m_maxCount <= 0 || level <= boost->m_maxCount) &&
         level <= tables.GetDatabase<PrestigeBuffValuesDatabase>().Count();
}

const IBossData& nextBoss(const DatabaseSystem& tables, Campaign campaign, int defeated) {
  const auto& cities = tables.GetCitiesDatabase(campaign);
  const auto* city = cities.GetCitiesDataForBossKills(defeated);
  if (city && cities.IsCityBossDistrict(defeated)) return *city;
  return tables.getBossListDatabase(campaign).GetNextBoss(defeated - cities.GetCitiesCompleted(defeated));
}

std::vector<HuntMilestone> huntMilestones(const DatabaseSystem& tables, int variant) {
  std::vector<HuntMilestone> milestones;
  const auto column = static_cast<size_t>(std::max(variant, 1) - 1);
  int number = 0;
  for (auto& row : tables.GetDatabase<BossHuntMilestonesDatabase>()) {
    ++number;
    if (!row.m_isUsed || column >= row.m_milestones.size()) continue;
    const auto& milestone = row.m_milestones[column];
    milestones.push_back({number, milestone.m_targetKills, row.m_requiredPlayerLevel, milestone.m_rewardId});
  }
  return milestones;
}

std::vector<HuntCards> cardsInHuntPack(const DatabaseSystem& tables, int pack) {
  const auto& pool = tables.GetDatabase<BossHuntBuffGachaPoolDatabase>().Definitions().at(0);
  if (pack < 0 || pack >= std::ssize(pool.m_vendor)) return {};
  const auto& [common, epic] = pool.m_vendor[static_cast<size_t>(pack)];
  return {{BuffRarity::Common, common, pool.m_commonBuffCost}, {BuffRarity::Epic, epic, pool.m_epicBuffCost}};
}
}  // namespace data
