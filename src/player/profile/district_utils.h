#pragma once
#include "data/world/maps.h"
#include "player/profile/player.h"

namespace data {
enum class RewardSourceType : int;
}

// What belongs to a district, such as its boss, its city and its type of houses. Districts count from 0.
namespace GameLogic::DistrictUtils {
// Whether the district belongs to the tutorial, which only new players play; false after a prestige.
bool IsInTutorial(const Player&, int district);
const data::CitiesDatabase& GetCitiesDatabase(const Player&, int district);

int GetCurrentDistrictNumber();  // the district of the run; without a run, the next one to be played
// Returns the district that decides a reward's coins: for story rewards the story's district, even in a hunt.
int getRewardDistrict(data::RewardSourceType);
// Returns the table row of the district; null if `district` is below 0.
const data::MapData* GetMapDataForDistrict(const Player&, int district);
bool DoesDistrictHaveABoss(const Player&, int district);
// Returns the number of bosses in all districts before `beforeDistrict`.
int GetBossKillCountFromDistrict(const Player&, int beforeDistrict);

// Despite its name, returns whether the next boss, in this district or a later one, rules a city.
bool DoesDistrictHaveACityBoss(const Player&, int nextBossFrom);
// Returns the city of the district; null if the campaign has no more cities.
const data::CitiesData* GetCitiesDataForDistrict(const Player&, int district);
// Returns the first boss, from district `nextBossFrom` on, that is not the last boss of a city.
const data::BossListData& GetBossDataForDistrict(const Player&, int nextBossFrom);
// Returns the first boss from this district on, which can be the last one of its city.
const data::IBossData& getNextBoss(const Player&, int district);
// Returns the id of the last boss of the district's city; empty after the campaign's last city.
std::string_view GetCityBossMonsterId(const Player&, int district);
std::string getBossIdForDistrict(const Player&, int district);  // empty if the district has no boss

// Returns the type of houses in a district. All districts of a hunt have the hunt's type.
std::string getDistrictType(const Player&, int district);
// Returns the id of the district's row in MoodDatabase, which describes the light and sky. A hunt can have
// one mood for all its districts.
std::string getDistrictMood(const Player&, int district);

// Returns the monster family that the current city favours; empty if there is none.
std::string_view GetCurrentCityCategory(const Player&);
// Returns the factor by which the current city raises a monster family's bonus; 1 if it does not raise it.
double getCityFactorOnFamilyBonus(const Player&, std::string_view monsterCategory);

using DistrictsAhead = int;
// Despite their names, these return how many districts ahead the next boss or city boss is; 0: none.
DistrictsAhead GetNextBossDistrictNumber(const Player&, int fromDistrict);
DistrictsAhead GetNextCityBossDistrictNumber(const Player&, int fromDistrict);
// Returns how many districts of the city are left, including this one. Nothing uses this yet.
int GetNumberOfDistrictsTillNextCity(const Player&, int district);
}  // namespace GameLogic::DistrictUtils
