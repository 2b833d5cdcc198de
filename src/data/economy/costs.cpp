#include "data/economy/costs.h"

namespace data {
const CraftingData* CraftingDatabase::GetByMaterialType(EvoMaterialType tier, bool craftingUp) const {
  for (auto& row : *this) {
    if (row.m_materialTier == tier && row.m_crafting == craftingUp) return &row;
  }
  return nullptr;
}
}  // namespace data
