#pragma once
#include <vector>

#include "data/world/maps.h"
#include "logic/player/player.h"

// The way through a city as a road with bosses and presents.
namespace data {
struct OneOffRewardData;
}

namespace GameLogic {
struct RoadDistrict {
  int District = 0;  // from 0
  const data::MapData* MapData = nullptr;
  const data::OneOffRewardData* Present = nullptr;  // or none
};
bool IsRoadmapFloor(const Player&, int district);  // has a boss or a present

// In their order, up to the boss who holds the city. Cities are counted from 0, repeated ones too.
std::vector<RoadDistrict> GetDistrictsInCity(const Player&, int city);

struct Present {
  int district = 0;
  int number = 0;  // by which it is claimed, from 1; 0: none waits
};
Present GetFirstUnclaimedOneOffPresent(const Player&);
}  // namespace GameLogic
