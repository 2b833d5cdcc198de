#include "data/economy/server_tables.h"

#include "data/world/hunt_calendar.h"
#include "engine/content/check.h"

namespace data {
namespace {
const bool known =
    describeRecord<OnlineConfig>(OnlineConfig::resource) &&
    describeTable<FomoStoreData>(FomoStoreData::table) && describeTable<StoreIVIData>(StoreIVIData::table) &&
    describeTable<GameplayIVIData>(GameplayIVIData::table) &&
    describeTable<ParcelIVIData>(ParcelIVIData::table) && describeTable<ProductData>(ProductData::table) &&
    describeTable<SaleData>(SaleData::table) &&
    describeTable<MaterialMonsterData>(MaterialMonsterData::table) &&
    describeTable<GachaContentsMaterialsData>(GachaContentsMaterialsData::table) &&
    describeTable<HuntCalendarData>(HuntCalendarData::table);
}  // namespace
}  // namespace data
