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

// The amounts of one monster's materials, by tier.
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

// Computes exchanges of materials for those of the tier above or below.
class Crafting {
 public:
  struct Exchange {
    int taken = 0;  // number of materials that the exchange uses up
    int made = 0;   // number of new materials; 0: there is no such exchange
    int gems = 0;
  };
  struct Step {
    EvoMaterialType MaterialTier{};
    int Quantity = 0;  // number of exchanges; exchangeRate() says what each one takes and gives
    friend bool operator==(const Step&, const Step&) = default;
  };

  explicit Crafting(const DatabaseSystem&);

  // Returns what a single exchange takes and gives.
  Exchange exchangeRate(EvoMaterialType tier, bool craftingUp) const;

  // Returns how many common materials this amount gives when it is broken down.
  int ConvertAllToCommon(EvoMaterialType tier, int amount) const;  // only tests use it

  // Returns how many common materials one material of this tier counts for.
  int worthInCommon(EvoMaterialType tier) const;
  int worthInCommon(const EvoMaterials&) const;

  // Returns the exchanges that lead to `count` materials of tier `wanted`; empty if needless or impossible.
  std::vector<Step> breakDownPlan(const EvoMaterials&, EvoMaterialType wanted, int count) const;
  EvoMaterials breakDown(EvoMaterials, const std::vector<Step>&) const;

  // Breaks materials down until there are `wanted` common ones, or none are left.
  EvoMaterials BreakDownToCommon(EvoMaterials, int wanted) const;

 private:
  const CraftingDatabase& m_recipes;
  const TypedDatabase<CostData>& m_costs;
  const TypedDatabase<RewardsData>& m_rewards;
};
}  // namespace data
