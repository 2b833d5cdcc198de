#include "data/economy/costs.h"

#include <algorithm>
#include <stdexcept>

namespace data {
void CostData::checkContent() const {
  if (std::min({m_currencyPremium, m_currencySoft, m_currencySquadPerks, m_currencyPrestige, m_potionFrenzy,
                m_potionRevive, m_potionXp, m_evoMaterialMonster, m_evoMaterialPet}) < 0)
    throw std::runtime_error("nothing costs less than nothing");
}

const CraftingData* CraftingDatabase::GetByMaterialType(EvoMaterialType tier, bool craftingUp) const {
  for (auto& row : *this) {
    if (row.m_materialTier == tier && row.m_crafting == craftingUp) return &row;
  }
  return nullptr;
}
}  // namespace data
