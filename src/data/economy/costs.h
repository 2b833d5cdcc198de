#pragma once
#include "data/enums/rewards.h"
#include "data/tables/ids.h"
#include "data/tables/typed_database.h"
#include "engine/fields/demands.h"

namespace data {
// A price, in one or several currencies. The code that asks for a price reads only the fields that it needs.
struct CostData {
  static constexpr std::string_view table = CostId::referencedKind();
  FreeText m_id;
  int m_currencyPremium = 0;     // price in gems
  int m_currencySoft = 0;        // price in coins
  int m_currencySquadPerks = 0;  // price in energy, with which squad perks are bought
  int m_currencyPrestige = 0;    // price in tokens, with which boosts are bought
  int m_potionFrenzy = 0;
  int m_potionRevive = 0;
  int m_potionXp = 0;
  EvoMaterialType m_evoMaterial{};
  int m_evoMaterialMonster = 0;  // price in monster materials of the rarity m_evoMaterial
  int m_evoMaterialPet = 0;
  WORDS(m_id)
  FIELDS(m_id, m_currencyPremium, m_currencySoft, m_currencySquadPerks, m_currencyPrestige, m_potionFrenzy,
         m_potionRevive, m_potionXp, m_evoMaterial, m_evoMaterialMonster, m_evoMaterialPet)
};
using CostDatabase = TypedDatabase<CostData>;

// A recipe for a monster's materials: it turns them into the next tier, or breaks them down into the tier
// below.
struct CraftingData {
  static constexpr std::string_view table = "Data/DatabaseObjects/CraftingDatabase";
  FreeText m_id;
  EvoMaterialType m_materialTier = EvoMaterialType::Common;
  bool m_crafting = false;  // true: makes materials of the next tier; false: of the tier below
  Required<CostId> m_costId;
  // The reward that says how many materials the recipe makes. Empty: it makes one.
  RewardId m_rewardId;
  WORDS(m_id)
  FIELDS(m_id, m_materialTier, m_crafting, m_costId, m_rewardId)
};
class CraftingDatabase : public TypedDatabase<CraftingData> {
 public:
  using TypedDatabase::TypedDatabase;
  const CraftingData* GetByMaterialType(EvoMaterialType tier, bool craftingUp) const;
};
}  // namespace data
