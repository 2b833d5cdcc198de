#include "player/monsters/monster_utils.h"

#include <algorithm>
#include <ranges>

#include "data/economy/prices.h"
#include "data/enums/potion_type.h"
#include "data/enums/resource_type.h"
#include "player/profile/district_utils.h"
#include "player/tables/database.h"

namespace GameLogic::MonsterUtils {
using data::EvoMaterialType, data::ResourceType;

bool IsMonsterSummoned(const Player& player, std::string_view monsterId) {
  const auto* monster = player.collection.GetOwnedMonsterById(monsterId);
  return monster && monster->IsSummoned();
}

int GetSummonedMonsterCount(const Player& player) {
  return static_cast<int>(
      std::ranges::count_if(player.collection.MonsterCollection, &MonsterInstanceData::IsSummoned));
}

std::vector<const MonsterInstanceData*> GetSquadMonsters(const Player& player) {
  std::vector<const MonsterInstanceData*> monsters;
  for (auto& id : player.squad.Loadout.MonsterIds) {
    if (const auto* monster = player.collection.GetOwnedMonsterById(id)) monsters.push_back(monster);
  }
  return monsters;
}

double GetSquadMultipler(const Player& player, data::BaseStat stat) {
  double factor = 1;
  for (const auto* monster : GetSquadMonsters(player)) factor += monster->GetCityBonus(stat);
  return factor;
}

double GetExternalBuffPercentage(const Player& player, data::BaseStat stat, const StatFactors& factors) {
  return (player.squad.Stats.GetBuffForStat(stat) * factors.skill * factors.perk - 1) * 100;
}

int GetXpRequiredForMonsterLevel(int level) { return data::potionsForLevel(*Binder::Databases, level); }

bool IsLevelCapped(int monsterLevel, int playerRank, bool onlyCheckMaxLevel) {
  return data::isHighestLevel(*Binder::Databases, monsterLevel) ||
         (!onlyCheckMaxLevel && data::isCappedByRank(monsterLevel, playerRank));
}

bool CanLevelUp(const Player& player, const MonsterInstanceData& monster) {
  return !IsLevelCapped(monster.Level, player.progress.Rank) &&
         player.wallet.getPotionAmount(data::PotionType::Xp) >=
             GetXpRequiredForMonsterLevel(monster.Level + 1);
}

EnhancementCost costOfNextStep(int step) { return data::costOfNextStep(*Binder::Databases, step); }

int GetSummoningCost() { return costOfNextStep(0).count; }
bool CanSummonMonster(const Player& player, std::string_view monsterId) {
  return tableRow<data::MonsterDatabase>(monsterId) && !IsMonsterSummoned(player, monsterId) &&
         player.wallet.GetMonsterEvoMaterials(monsterId, EvoMaterialType::Common) >= GetSummoningCost();
}

Enhancements affordableEnhancements(const Player& player, const MonsterInstanceData& monster) {
  const int first = monster.EvoEnhancement(), tier = monster.EvoTier();
  const EvoMaterialType material = costOfNextStep(first).tier;
  int left = player.wallet.GetMonsterEvoMaterials(monster.Id(), material);
  Enhancements steps;
  if (monster.IsMaxEvo()) return steps;
  for (auto& row : database<data::MonsterEvoDatabase>().Definitions() | std::views::drop(first)) {
    const auto [needed, count] = costOfNextStep(first + steps.timesToEnhance);
    if (needed != material || count > left) break;
    left -= count;
    steps.materialsRequiredToEnhance += count;
    ++steps.timesToEnhance;
    steps.canEvolve = row.EvoTier() > tier;
    if (steps.canEvolve) break;
  }
  return steps;
}

namespace {
// Returns what the player's materials for this monster are worth together, in common materials.
int PlayerMonsterMaterialsToCommon(const Player& player, std::string_view monsterId,
                                   const data::Crafting& crafting) {
  const auto held = player.wallet.MonsterEvoMaterials.find(monsterId);
  return held == player.wallet.MonsterEvoMaterials.end() ? 0 : crafting.worthInCommon(held->second);
}
int stepCostInCommonMaterials(int step, const data::Crafting& crafting) {
  const auto [tier, count] = costOfNextStep(step);
  return count * crafting.worthInCommon(tier);
}
}  // namespace

bool CanAffordNextEnhancements(const Player& player, const MonsterInstanceData& monster, int steps) {
  if (monster.IsMaxEvo()) return false;
  const data::Crafting crafting(*Binder::Databases);
  int needed = 0;
  for (int i = 0; i < steps; ++i) needed += stepCostInCommonMaterials(monster.EvoEnhancement() + i, crafting);
  return PlayerMonsterMaterialsToCommon(player, monster.Id(), crafting) >= needed;
}

bool CanAffordEnhancement(const Player& player, std::string_view monsterId, int currentStep) {
  const data::Crafting crafting(*Binder::Databases);
  return PlayerMonsterMaterialsToCommon(player, monsterId, crafting) >=
         stepCostInCommonMaterials(currentStep, crafting);
}

int GetEnhancementLevelsForPlayerMaterials(const Player& player, std::string_view monsterId,
                                           int startingStep) {
  const data::Crafting crafting(*Binder::Databases);
  int left = PlayerMonsterMaterialsToCommon(player, monsterId, crafting), steps = 0;
  while (left > 0 && startingStep + steps < database<data::MonsterEvoDatabase>().Count()) {
    left -= stepCostInCommonMaterials(startingStep + steps, crafting);
    if (left >= 0) ++steps;
  }
  return steps;
}

int CalculateMaterialRewardBreakDown(const Player& player, const Reward& reward) {
  if (reward.Monsters.empty() || !reward.Monsters.front().IsEvoMaterial()) return 0;
  const MonsterReward& gained = reward.Monsters.front();
  if (IsMonsterSummoned(player, gained.MonsterId)) return 0;
  const auto held = player.wallet.MonsterEvoMaterials.find(gained.MonsterId);
  data::EvoMaterials materials =
      held == player.wallet.MonsterEvoMaterials.end() ? data::EvoMaterials() : held->second;
  const int before = materials[EvoMaterialType::Common];
  materials[gained.EvoMaterialID] += gained.EvoMaterialCount;
  return data::breakDownForSummoning(*Binder::Databases, materials)[EvoMaterialType::Common] - before;
}

int GetRequiredMaterialsToEvo(const MonsterInstanceData& monster) {
  int needed = 0, step = monster.EvoEnhancement();
  for (auto& row : database<data::MonsterEvoDatabase>().Definitions() | std::views::drop(step)) {
    needed += costOfNextStep(step++).count;
    if (row.EvoTier() > monster.EvoTier()) break;
  }
  return needed;
}

bool HasFreeRespec(const Player& player, std::string_view monsterId) {
  const auto* monster = player.collection.GetOwnedMonsterById(monsterId);
  return monster && !monster->HasUsedRespec;
}

Price getRespecCost(const Player& player, std::string_view monsterId) {
  if (HasFreeRespec(player, monsterId)) return {};
  return priceWithoutMaterials(data::respecPrice, "RespecSkillTree_" + std::string(monsterId));
}

bool GetMonsterMatchesCategory(std::string_view monsterId, std::string_view category) {
  const auto* monster = tableRow<data::MonsterDatabase>(monsterId);
  return monster && monster->m_category == category;
}
bool HasCityBonus(const Player& player, std::string_view category) {
  return DistrictUtils::getCityFactorOnFamilyBonus(player, category) != 1;
}
}  // namespace GameLogic::MonsterUtils
