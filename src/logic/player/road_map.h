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

// Returns the city's districts with a boss or a present. `city` counts from 0; after the last, cities repeat.
std::vector<RoadDistrict> GetDistrictsInCity(const Player&, int city);

struct Present {
  int district = 0;
  // The number with which the player claims the present, counted from 1; 0: no present is waiting for him.
  int number = 0;
};
Present GetFirstUnclaimedOneOffPresent(const Player&);
}  // namespace GameLogic
