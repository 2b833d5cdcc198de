#pragma once
#include "data/world/maps.h"
#include "logic/player/player.h"

namespace data {
enum class RewardSourceType : int;
}

// Functions about districts and their cities. Districts are counted from 0.
namespace GameLogic {
// Whether the district belongs to the tutorial, which only new players play.
bool IsInTutorial(const Player&, int district);
const data::CitiesDatabase& GetCitiesDatabase(const Player&, int district);

int GetCurrentDistrictNumber();  // the district of the run; without a run, the next one to be played
// Returns the district that decides how many coins a reward brings.
int getRewardDistrict(data::RewardSourceType);
// Returns the table row of the district; null if `district` is below 0.
const data::MapData* GetMapDataForDistrict(const Player&, int district);
bool DoesDistrictHaveABoss(const Player&, int district);
// Returns the number of bosses in all districts before this one.
int GetBossKillCountFromDistrict(const Player&, int district);

// Despite its name, tells whether the next boss, here or later, rules a city.
bool DoesDistrictHaveACityBoss(const Player&, int district);
// Returns the city of the district; null if the campaign has no more cities.
const data::CitiesData* GetCitiesDataForDistrict(const Player&, int district);
// Returns the next boss, in this district or later, that does not rule a whole city.
const data::BossListData& GetBossDataForDistrict(const Player&, int district);
// Returns the monster that rules the district's city; empty if there is none.
std::string_view GetCityBossMonsterId(const Player&, int district);
std::string getBossIdForDistrict(const Player&, int district);  // empty if the district has no boss

// Returns the type of houses in the district.
std::string getDistrictType(const Player&, int district);
// Returns the id of the district's light and sky in MoodDatabase.
std::string getDistrictMood(const Player&, int district);

// Returns the factor by which the current city raises the bonus of a monster family.
double getCityFamilyBonusFactor(const Player&, std::string_view monsterCategory);

// Despite its name, returns how many districts ahead the next boss is; 0 if there is none.
int GetNextBossDistrictNumber(const Player&, int district);
// Despite its name, returns how many districts ahead the next city boss is; 0 if there is none.
int GetNextCityBossDistrictNumber(const Player&, int district);
// Counts this district and those left in its city. Nothing uses this yet.
int GetNumberOfDistrictsTillNextCity(const Player&, int district);
}  // namespace GameLogic
