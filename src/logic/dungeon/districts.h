#pragma once
#include "data/world/maps.h"
#include "logic/player/player.h"

namespace data {
enum class RewardSourceType : int;
}

// What belongs to a district, such as its boss, its city and its type of houses. Districts are counted from
// 0.
namespace GameLogic {
// Whether the district belongs to the tutorial. Only new players play the tutorial's districts: for others,
// for example after a prestige, this is always false.
bool IsInTutorial(const Player&, int district);
const data::CitiesDatabase& GetCitiesDatabase(const Player&, int district);

int GetCurrentDistrictNumber();  // the district of the run; without a run, the next one to be played
// Returns the district that decides how many coins a reward has. For rewards that belong to the story, this
// is the story's district, even during a hunt.
int getRewardDistrict(data::RewardSourceType);
// Returns the table row of the district; null if `district` is below 0.
const data::MapData* GetMapDataForDistrict(const Player&, int district);
bool DoesDistrictHaveABoss(const Player&, int district);
// Returns the number of bosses in all districts before this one.
int GetBossKillCountFromDistrict(const Player&, int district);

// Despite its name, returns whether the next boss, in this district or a later one, rules a city.
bool DoesDistrictHaveACityBoss(const Player&, int district);
// Returns the city of the district; null if the campaign has no more cities.
const data::CitiesData* GetCitiesDataForDistrict(const Player&, int district);
// Returns the table row of the next ordinary boss, in this district or a later one. The last boss of each
// city is not an ordinary one: see GetCityBossMonsterId().
const data::BossListData& GetBossDataForDistrict(const Player&, int district);
// Returns the id of the monster that rules the district's city; empty if the campaign has no more cities. In
// a hunt, this can be the hunt's own monster.
std::string_view GetCityBossMonsterId(const Player&, int district);
std::string getBossIdForDistrict(const Player&, int district);  // empty if the district has no boss

// Returns the type of houses in a district. A hunt can have one type for all its districts.
std::string getDistrictType(const Player&, int district);
// Returns the light and sky of a district, as the id of a row in MoodDatabase. A hunt can have one for all
// its districts.
std::string getDistrictMood(const Player&, int district);

// Returns by what factor the current city raises the bonus of a monster family; 1 if the city does not favour
// this family.
double getCityFamilyBonusFactor(const Player&, std::string_view monsterCategory);

// Despite their names, these two functions return how many districts ahead the next boss or city boss is; 0
// if there is none.
int GetNextBossDistrictNumber(const Player&, int district);
int GetNextCityBossDistrictNumber(const Player&, int district);
// Returns how many districts of the city are left, including this one. Nothing uses this yet.
int GetNumberOfDistrictsTillNextCity(const Player&, int district);
}  // namespace GameLogic
