#include "data/economy/server_tables.h"

#include <algorithm>
#include <functional>

#include "data/economy/costs.h"
#include "data/tables/register.h"
#include "data/world/hunt_calendar.h"

namespace data {
namespace {
const bool known = describeRecord<OnlineConfig>(OnlineConfig::resource) &&
                   letArchivesReplace(OnlineConfig::resource) &&
                   registerTables<FomoStoreDatabase, StoreIVIDatabase, GameplayIVIDatabase, ParcelIVIDatabase,
                                  ProductDatabase, SaleDatabase, FomoStoreMonsterMaterialDatabase,
                                  GachaContentsMaterialsDatabase, HuntCalendarDatabase>();

// What costs only materials, or nothing, would lie on the shelf as if it were sold out.
void allGoodsHaveAPrice(Resources& content) {
  const CostDatabase prices(content.table<CostData>(CostData::table));
  for (auto& window : content.table<FomoStoreData>(FomoStoreData::table)) {
    for (auto& good : window.m_storeItems) {
      const CostData* price = prices.GetDefinitionByStringId(good.m_costId);
      if (price && std::ranges::none_of(price->fromPurse(), std::identity()))
        throw std::runtime_error(window.m_id + ": nobody can pay " + good.m_costId + " for " +
                                 good.m_rewardId);
    }
  }
}
const bool asked = expectTogether(FomoStoreData::table, allGoodsHaveAPrice);
}  // namespace

void OnlineConfig::checkContent() const {
  if (m_startingMonsters.empty()) throw std::runtime_error("a monster at least is needed to start with");
}
}  // namespace data
