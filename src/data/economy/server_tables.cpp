#include "data/economy/server_tables.h"

#include <stdexcept>

#include "data/tables/register.h"
#include "data/world/hunt_calendar.h"

namespace data {
namespace {
const bool registeredAtStart =
    registerRecordToCheck<OnlineConfig>(OnlineConfig::resource) &&
    registerReplaceable(OnlineConfig::resource) &&
    registerTables<FomoStoreDatabase, StoreIVIDatabase, GameplayIVIDatabase, ParcelIVIDatabase,
                   ProductDatabase, SaleDatabase, FomoStoreMonsterMaterialDatabase,
                   GachaContentsMaterialsDatabase, HuntCalendarDatabase>();
}  // namespace

const OnlineConfig::GachaNUFData* OnlineConfig::tutorialSummon(
    int earlierSummons, const std::function<bool(const std::string&)>& isOwned) const {
  if (size_t(earlierSummons) >= m_setSingleNUFGachaData.size()) return nullptr;
  const GachaNUFData& next = m_setSingleNUFGachaData[size_t(earlierSummons)];
  return next.NewMonster && isOwned(next.MonsterId) ? nullptr : &next;
}

void OnlineConfig::checkContent() const {
  if (m_startingMonsters.empty()) throw std::runtime_error("m_startingMonsters needs at least one monster");
}
}  // namespace data
