#include "data/tables/register.h"
#include "data/world/boss_hunts.h"
#include "data/world/maps.h"

namespace data {
namespace {
const bool registeredAtStart =
    registerTables<MapDatabase, BossListDatabase, CitiesDatabase, Tutorial_MapDatabase,
                   Tutorial_BossListDatabase, Tutorial_CitiesDatabase, BossHunt_MapDatabase,
                   BossHunt_BossListDatabase, BossHuntCitiesDatabase, BossHuntDetailsDatabase,
                   BossHuntMilestonesDatabase, BossHuntBuffValuesDatabase, BossHuntBuffGachaPoolDatabase,
                   BuildingHealthDatabase, BuildingDatabase, BuildingPropDatabase, CityBlockDatabase,
                   DistrictDatabase, DistrictTypeDefinitionDatabase, GroundTileDatabase, MoodDatabase,
                   StreetPropDatabase>();

template <class Story, class Tutorial, class BossHunt>
const Story& tableOf(const DatabaseSystem& tables, Campaign campaign) {
  if (campaign == Campaign::Tutorial) return tables.GetDatabase<Tutorial>();
  if (campaign == Campaign::BossHunt) return tables.GetDatabase<BossHunt>();
  return tables.GetDatabase<Story>();
}
}  // namespace

bool DatabaseSystem::isTutorialDistrict(int district, bool hasPrestiged, bool hasUnlockedEverything) const {
  return !hasPrestiged && !hasUnlockedEverything && district < GetMapDatabase(Campaign::Tutorial).Count();
}

const MapDatabase& DatabaseSystem::GetMapDatabase(Campaign campaign) const {
  return tableOf<MapDatabase, Tutorial_MapDatabase, BossHunt_MapDatabase>(*this, campaign);
}
const BossListDatabase& DatabaseSystem::getBossListDatabase(Campaign campaign) const {
  return tableOf<BossListDatabase, Tutorial_BossListDatabase, BossHunt_BossListDatabase>(*this, campaign);
}
const CitiesDatabase& DatabaseSystem::GetCitiesDatabase(Campaign campaign) const {
  return tableOf<CitiesDatabase, Tutorial_CitiesDatabase, BossHuntCitiesDatabase>(*this, campaign);
}
}  // namespace data
