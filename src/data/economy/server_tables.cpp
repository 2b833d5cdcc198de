#include "data/economy/server_tables.h"

#include <stdexcept>

#include "data/tables/register.h"
#include "data/world/hunt_calendar.h"

namespace data {
namespace {
const bool known = describeRecord<OnlineConfig>(OnlineConfig::resource) &&
                   letArchivesReplace(OnlineConfig::resource) &&
                   registerTables<FomoStoreDatabase, StoreIVIDatabase, GameplayIVIDatabase, ParcelIVIDatabase,
                                  ProductDatabase, SaleDatabase, FomoStoreMonsterMaterialDatabase,
                                  GachaContentsMaterialsDatabase, HuntCalendarDatabase>();
}  // namespace

void OnlineConfig::checkContent() const {
  if (m_startingMonsters.empty()) throw std::runtime_error("a monster at least is needed to start with");
}
}  // namespace data
