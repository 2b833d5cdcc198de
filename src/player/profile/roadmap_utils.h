#pragma once
#include <vector>

#include "data/world/maps.h"
#include "player/profile/player.h"

namespace data {
struct OneOffRewardData;
}

namespace GameLogic::RoadmapUtils {
// A district with a boss or a present, which the map of its city shows.
struct MapInfo {
  int District = 0;  // counted from 0
  const data::MapData* MapData = nullptr;
  const data::OneOffRewardData* Present = nullptr;  // null if the district has no present
};
bool IsRoadmapFloor(const Player&, int district);  // whether the district has a boss or a present

// Returns the districts of this city that have a boss or a present. `city` is counted from 0.
std::vector<MapInfo> GetDistrictsInCity(const Player&, int city);

struct Present {
  int district = 0;
  // The present's row in OneOffRewardDatabase, counted from 1; 0: no present is waiting for the player.
  int number = 0;
};
Present GetFirstUnclaimedOneOffPresent(const Player&);
}  // namespace GameLogic::RoadmapUtils
