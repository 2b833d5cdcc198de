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

// So many of each material for one monster, from the plainest to the rarest.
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

// How materials become rarer or plainer.
class Crafting {
 public:
  struct Exchange {
    int taken = 0;  // of the tier that is worked on
    int made = 0;   // of the next tier, or of the one below
    int gems = 0;
  };
  struct Step {
    EvoMaterialType MaterialTier{};
    int Quantity = 0;  // exchanges
    friend bool operator==(const Step&, const Step&) = default;
  };

  explicit Crafting(const DatabaseSystem&);

  // Nothing is made of a tier that goes no further.
  Exchange exchange(EvoMaterialType tier, bool craftingUp) const;

  // What so many of a tier become when all are broken down, as far as it comes out even.
  int ConvertAllToCommon(EvoMaterialType tier, int amount) const;

  // By what a material counts where a number stands for all of them.
  int inCommon(EvoMaterialType tier) const;
  int inCommon(const EvoMaterials&) const;

  // What to break down, the rarest first, until so many of a tier are there. None if there is too little, or
  // nothing to do.
  std::vector<Step> breakDownPlan(const EvoMaterials&, EvoMaterialType wanted, int count) const;
  EvoMaterials breakDown(EvoMaterials, const std::vector<Step>&) const;

  // Breaks down no more than it takes to have so many common ones; all there is if that is too little.
  EvoMaterials BreakDownToCommon(EvoMaterials, int wanted) const;

 private:
  const CraftingDatabase& m_recipes;
  const TypedDatabase<CostData>& m_costs;
  const TypedDatabase<RewardsData>& m_rewards;
};
}  // namespace data
