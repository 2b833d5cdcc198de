#pragma once
#include <array>
#include <optional>
#include <vector>

#include "data/enums/rewards.h"
#include "data/tables/typed_database.h"

namespace data {
class CraftingDatabase;
class DatabaseSystem;
struct CostData;
struct RewardsData;

// Amounts of the materials for one monster: one number for each tier, from Common to Mythic.
class EvoMaterials {
 public:
  static constexpr std::array tiers{EvoMaterialType::Common, EvoMaterialType::Rare, EvoMaterialType::Epic,
                                    EvoMaterialType::Legendary, EvoMaterialType::Mythic};

  int& operator[](EvoMaterialType tier) { return m_counts.at(static_cast<size_t>(tier) - 1); }
  int operator[](EvoMaterialType tier) const { return m_counts.at(static_cast<size_t>(tier) - 1); }
  friend bool operator==(const EvoMaterials&, const EvoMaterials&) = default;

 private:
  std::array<int, tiers.size()> m_counts{};
};

// Computes exchanges of a monster's materials for those of the tier above or below.
class Crafting {
 public:
  struct Exchange {
    int taken = 0;  // number of materials that the exchange uses up
    // How many materials of another tier the player gets for the `taken` ones. 0: he cannot exchange them.
    int made = 0;
    int gems = 0;
  };
  struct CraftingStep {
    EvoMaterialType MaterialTier{};
    int Quantity = 0;  // number of exchanges; GetCraftingCost() says what each one takes and gives
    friend bool operator==(const CraftingStep&, const CraftingStep&) = default;
  };

  explicit Crafting(const DatabaseSystem&);

  // Returns price and result of one exchange of materials; all 0 if there is none. `craftingUp`: to get rarer
  // materials.
  Exchange GetCraftingCost(EvoMaterialType tier, bool craftingUp) const;

  // Returns how many common materials this amount gives if all of it is broken down. Only tests use it.
  int ConvertAllToCommon(EvoMaterialType tier, int amount) const;

  // Returns how many common materials one material of this tier is worth.
  int worthInCommon(EvoMaterialType tier) const;
  int worthInCommon(const EvoMaterials&) const;

  // Returns how to break down rarer materials to have at least `count` of tier `wanted`; empty if needless or
  // impossible.
  std::vector<CraftingStep> GenerateBreakdownCraftingSteps(const EvoMaterials&, EvoMaterialType wanted,
                                                           int count) const;
  EvoMaterials breakDown(EvoMaterials, const std::vector<CraftingStep>&) const;

  // Breaks down just enough materials to have `wanted` common ones. If there are too few, all are broken
  // down.
  EvoMaterials BreakDownToCommon(EvoMaterials, int wanted) const;

 private:
  const CraftingDatabase& m_recipes;
  const TypedDatabase<CostData>& m_costs;
  const TypedDatabase<RewardsData>& m_rewards;
};
}  // namespace data
