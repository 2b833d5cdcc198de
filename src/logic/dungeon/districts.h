#pragma once
#include "data/world/maps.h"
#include "logic/player/player.h"

namespace data {
enum class RewardSourceType : int;
}

// Which district, boss and city comes when. Districts are counted from 0.
namespace GameLogic {
// New players begin in districts of their own, until they have learnt everything or began again.
bool IsInTutorial(const Player&, int district);
const data::CitiesDatabase& GetCitiesDatabase(const Player&, int district);

int GetCurrentDistrictNumber();                 // of the run; 0 without one
int getRewardDistrict(data::RewardSourceType);  // whose defenders a reward's coins are counted in
const data::MapData* GetMapDataForDistrict(const Player&, int district);  // none below 0
bool DoesDistrictHaveABoss(const Player&, int district);
int GetBossKillCountFromDistrict(const Player&, int district);  // so many bosses stand before it

// The next boss from this district on: whether he holds the city, and who he is.
bool DoesDistrictHaveACityBoss(const Player&, int district);
const data::CitiesData* GetCitiesDataForDistrict(const Player&, int district);  // none behind the last city
const data::BossListData& GetBossDataForDistrict(const Player&, int district);
std::string_view GetCityBossMonsterId(const Player&, int district);  // a hunt has its own
std::string getBossIdForDistrict(const Player&, int district);       // who guards this one; empty: nobody

// What stands there and in which light. All districts of a hunt are alike.
std::string getDistrictType(const Player&, int district);
std::string getDistrictMood(const Player&, int district);

// By what factor the city in which the player fights raises the bonus of a family.
double getCityFactor(const Player&, std::string_view monsterCategory);

// So many districts ahead; 0 if the tables have no such boss any more.
int GetNextBossDistrictNumber(const Player&, int district);
int GetNextCityBossDistrictNumber(const Player&, int district);
int GetNumberOfDistrictsTillNextCity(const Player&, int district);  // 1 in the last of a city
}  // namespace GameLogic
