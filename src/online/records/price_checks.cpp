// What prices must hold, for every currency and potion that there is.
#include <algorithm>
#include <stdexcept>

#include "data/economy/costs.h"
#include "data/economy/server_tables.h"
#include "engine/content/check.h"
#include "engine/content/resources.h"
#include "online/records/reward_parts.h"

namespace online {
namespace {
using data::CostData, data::FomoStoreData;

bool takesFromPurse(const CostData& price) {
  return std::ranges::any_of(rewardParts(),
                             [&](auto& part) { return part.inPrice && price.*part.inPrice != 0; });
}

// What costs only materials, or nothing, would lie on the shelf as if it were sold out.
void allGoodsHaveAPrice(Resources& content) {
  const data::CostDatabase prices(content.table<CostData>(CostData::table));
  for (auto& window : content.table<FomoStoreData>(FomoStoreData::table)) {
    for (auto& good : window.m_storeItems) {
      const CostData* price = prices.GetDefinitionByStringId(good.m_costId);
      if (price && !takesFromPurse(*price))
        throw std::runtime_error(window.m_id + ": nobody can pay " + good.m_costId + " for " +
                                 good.m_rewardId);
    }
  }
}
const bool asked = expectTogether(FomoStoreData::table, allGoodsHaveAPrice);
}  // namespace
}  // namespace online
