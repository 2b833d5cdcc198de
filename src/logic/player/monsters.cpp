#include "logic/player/monsters.h"

#include <algorithm>
#include <ranges>

#include "logic/tables/database.h"

namespace GameLogic {
using data::EvoMaterialType, data::ResourceType;

namespace {
const data::CostData* cost(std::string_view id) {
  return database<data::CostDatabase>().GetDefinitionByStringId(id);
}
}  // namespace

bool IsMonsterSummoned(const Player& player, std::string_view monsterId) {
  const auto* monster = player.collection.GetOwnedMonsterById(monsterId);
  return monster && monster->IsSummoned();
}

int GetSummonedMonsterCount(const Player& player) {
  return static_cast<int>(
      std::ranges::count_if(player.collection.MonsterCollection, &MonsterInstanceData::IsSummoned));
}

int GetXpRequiredForMonsterLevel(int level) {
  const auto* price = cost(database<data::MonsterLevelDatabase>().GetMonsterLevelData(level).m_costId);
  return price ? price->m_potionXp : 0;
}

bool IsLevelCapped(int monsterLevel, int playerRank) {
  return monsterLevel + 1 >= database<data::MonsterLevelDatabase>().Levels() ||
         monsterLevel + 1 >= playerRank;
}

bool CanLevelUp(const Player& player, const MonsterInstanceData& monster) {
  return !IsLevelCapped(monster.Level, player.progress.Rank) &&
         player.wallet.getPotionAmount(data::PotionType::Xp) >=
             GetXpRequiredForMonsterLevel(monster.Level + 1);
}

EnhancementCost costOfStep(int step) {
  const auto* next = database<data::MonsterEvoDatabase>().GetDefinitionByIndex(step);
  const auto* price = next ? cost(next->m_costId) : nullptr;
  return price ? EnhancementCost{price->m_evoMaterial, price->m_evoMaterialMonster} : EnhancementCost{};
}

int GetSummoningCost() { return costOfStep(0).count; }
bool CanSummonMonster(const Player& player, std::string_view monsterId) {
  return database<data::MonsterDatabase>().GetDefinitionByStringId(monsterId) &&
         !IsMonsterSummoned(player, monsterId) &&
         player.wallet.GetMonsterEvoMaterials(monsterId, EvoMaterialType::Common) >= GetSummoningCost();
}

Enhancements affordableEnhancements(const Player& player, const MonsterInstanceData& monster) {
  const int first = monster.EvoEnhancement(), tier = monster.EvoTier();
  const EvoMaterialType material = costOfStep(first).tier;
  int left = player.wallet.GetMonsterEvoMaterials(monster.Id(), material);
  Enhancements steps;
  if (monster.IsMaxEvo()) return steps;
  for (auto& row : database<data::MonsterEvoDatabase>().Definitions() | std::views::drop(first)) {
    const auto [needed, count] = costOfStep(first + steps.timesToEnhance);
    if (needed != material || count > left) break;
    left -= count;
    steps.materialsRequiredToEnhance += count;
    ++steps.timesToEnhance;
    steps.canEvolve = row.m_evoTier > tier;
    if (steps.canEvolve) break;
  }
  return steps;
}

bool CanAffordNextEnhancements(const Player& player, const MonsterInstanceData& monster, int steps) {
  if (monster.IsMaxEvo()) return false;
  const data::Crafting crafting(*Binder::Databases);
  int needed = 0;
  for (int step = monster.EvoEnhancement(); steps > 0; --steps, ++step) {
    const auto [tier, count] = costOfStep(step);
    needed += count * crafting.inCommon(tier);
  }
  const auto held = player.wallet.MonsterEvoMaterials.find(monster.Id());
  return held != player.wallet.MonsterEvoMaterials.end() && crafting.inCommon(held->second) >= needed;
}

int GetRequiredMaterialsToEvo(const MonsterInstanceData& monster) {
  int needed = 0, step = monster.EvoEnhancement();
  for (auto& row : database<data::MonsterEvoDatabase>().Definitions() | std::views::drop(step)) {
    needed += costOfStep(step++).count;
    if (row.m_evoTier > monster.EvoTier()) break;
  }
  return needed;
}

bool CanAffordRespec(const Player& player) {
  const auto* price = cost("cost_skill_tree_respec");
  return price && player.wallet.getResourceAmount(ResourceType::Diamond) >= price->m_currencyPremium;
}
}  // namespace GameLogic
