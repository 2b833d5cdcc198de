#pragma once
#include <vector>

#include "data/world/maps.h"
#include "logic/player/player.h"

namespace data {
struct OneOffRewardData;
}

namespace GameLogic {
// A district with a boss or a present, which the map of its city shows.
struct RoadDistrict {
  int District = 0;  // counted from 0
  const data::MapData* MapData = nullptr;
  const data::OneOffRewardData* Present = nullptr;  // null if the district has no present
};
bool IsRoadmapFloor(const Player&, int district);  // whether the district has a boss or a present

// Returns the city's districts that have a boss or a present.
std::vector<RoadDistrict> GetDistrictsInCity(const Player&, int city);  // cities are counted from 0

struct Present {
  int district = 0;
  int number = 0;  // row in OneOffRewardDatabase, counted from 1; 0: no present is waiting
};
Present GetFirstUnclaimedOneOffPresent(const Player&);
}  // namespace GameLogic
