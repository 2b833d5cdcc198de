#include "data/economy/materials.h"

#include <algorithm>

#include "data/economy/costs.h"
#include "data/economy/rewards.h"
#include "data/tables/database_system.h"

namespace data {
using enum EvoMaterialType;

namespace {
EvoMaterialType tierAbove(EvoMaterialType tier) {
  return static_cast<EvoMaterialType>(static_cast<int>(tier) + 1);
}
EvoMaterialType tierBelow(EvoMaterialType tier) {
  return static_cast<EvoMaterialType>(static_cast<int>(tier) - 1);
}
}  // namespace

Crafting::Crafting(const DatabaseSystem& databases)
    : m_recipes(databases.GetDatabase<CraftingDatabase>()),
      m_costs(databases.GetDatabase<CostDatabase>()),
      m_rewards(databases.GetDatabase<RewardsDatabase>()) {}

Crafting::Exchange Crafting::GetCraftingCost(EvoMaterialType tier, bool craftingUp) const {
  const CraftingData* recipe = m_recipes.GetByMaterialType(tier, craftingUp);
  const CostData* cost = recipe ? m_costs.GetDefinitionByStringId(recipe->m_costId) : nullptr;
  if (!cost || tier == (craftingUp ? Mythic : Common)) return {};
  const RewardsData* reward = m_rewards.GetDefinitionByStringId(recipe->m_rewardId);
  return {std::max(1, cost->m_evoMaterialMonster), reward ? std::max(1, reward->m_monsterMaterialCount) : 1,
          cost->m_currencyPremium};
}

int Crafting::ConvertAllToCommon(EvoMaterialType tier, int amount) const {
  for (; tier > Common; tier = tierBelow(tier)) {
    const Exchange down = GetCraftingCost(tier, false);
    if (down.made == 0) return 0;
    amount = amount / down.taken * down.made;
  }
  return amount;
}

int Crafting::worthInCommon(EvoMaterialType tier) const {
  if (tier == None) return 0;
  int worth = 1;
  // Rare materials are worth 1, like common ones. Each higher tier is worth several times as much as the tier
  // below it.
  for (auto between = Rare; between < tier && between < Mythic; between = tierAbove(between)) {
    worth *= GetCraftingCost(between, false).made;
  }
  return worth;
}

int Crafting::worthInCommon(const EvoMaterials& materials) const {
  int worth = 0;
  for (auto tier = Common; tier <= Mythic; tier = tierAbove(tier))
    worth += materials[tier] * worthInCommon(tier);
  return worth;
}

std::vector<Crafting::CraftingStep> Crafting::GenerateBreakdownCraftingSteps(const EvoMaterials& held,
                                                                             EvoMaterialType wanted,
                                                                             int count) const {
  std::vector<CraftingStep> plan;
  for (int missing = count - held[wanted]; missing > 0;) {
    if (wanted == Mythic) return {};
    wanted = tierAbove(wanted);
    const Exchange down = GetCraftingCost(wanted, false);
    if (down.made == 0) return {};
    const int times = (missing + down.made - 1) / down.made;
    plan.insert(plan.begin(), {wanted, times});
    missing = times * down.taken - held[wanted];
  }
  return plan;
}

EvoMaterials Crafting::breakDown(EvoMaterials materials, const std::vector<CraftingStep>& plan) const {
  for (auto& step : plan) {
    const Exchange down = GetCraftingCost(step.MaterialTier, false);
    materials[step.MaterialTier] -= step.Quantity * down.taken;
    materials[tierBelow(step.MaterialTier)] += step.Quantity * down.made;
  }
  return materials;
}

EvoMaterials Crafting::BreakDownToCommon(EvoMaterials materials, int wanted) const {
  while (materials[Common] < wanted) {
    auto tier = Rare;
    while (tier <= Mythic &&
           (GetCraftingCost(tier, false).made == 0 || materials[tier] < GetCraftingCost(tier, false).taken)) {
      tier = tierAbove(tier);
    }
    if (tier > Mythic) break;
    materials = breakDown(materials, {{tier, 1}});
  }
  return materials;
}
}  // namespace data
