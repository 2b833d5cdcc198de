#include "data/economy/costs.h"

#include <algorithm>
#include <stdexcept>

#include "engine/content/check.h"
#include "engine/content/resources.h"

namespace data {
namespace {
void nobodyIsPaidForBuying(Resources& content) {
  for (auto& price : content.table<CostData>(CostData::table)) {
    if (std::min({std::ranges::min(price.fromPurse()), price.m_evoMaterialMonster, price.m_evoMaterialPet}) <
        0)
      throw std::runtime_error(price.m_id + " costs less than nothing");
  }
}
const bool asked = expectTogether(CostData::table, nobodyIsPaidForBuying);
}  // namespace

const CraftingData* CraftingDatabase::GetByMaterialType(EvoMaterialType tier, bool craftingUp) const {
  for (auto& row : *this) {
    if (row.m_materialTier == tier && row.m_crafting == craftingUp) return &row;
  }
  return nullptr;
}
}  // namespace data
