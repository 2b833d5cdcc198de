#pragma once
#include <vector>

#include "data/world/maps.h"
#include "logic/player/player.h"

// The map of a city: a road with the city's bosses and presents.
namespace data {
struct OneOffRewardData;
}

namespace GameLogic {
struct RoadDistrict {
  int District = 0;  // counted from 0
  const data::MapData* MapData = nullptr;
  const data::OneOffRewardData* Present = nullptr;  // null if the district has no present
};
bool IsRoadmapFloor(const Player&, int district);  // whether the district has a boss or a present

// Returns the districts of this city that have a boss or a present, up to the boss of the city. Cities are
// counted from 0. After the last city of the table the cities repeat, but their numbers go on rising.
std::vector<RoadDistrict> GetDistrictsInCity(const Player&, int city);

struct Present {
  int district = 0;
  int number = 0;  // the number by which the present is claimed, from 1; 0: there is none
};
Present GetFirstUnclaimedOneOffPresent(const Player&);
}  // namespace GameLogic
