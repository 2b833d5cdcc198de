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
  const data::OneOffRewardData* Present = nullptr;  // null if there is none
};
bool IsRoadmapFloor(const Player&, int district);  // whether the district has a boss or a present

// Returns the districts with a boss or a present, in their order, up to the boss of the city. Cities are
// counted from 0. The count goes on when the cities of the table repeat.
std::vector<RoadDistrict> GetDistrictsInCity(const Player&, int city);

struct Present {
  int district = 0;
  int number = 0;  // the number by which it is claimed, from 1; 0: no present waits
};
Present GetFirstUnclaimedOneOffPresent(const Player&);
}  // namespace GameLogic
