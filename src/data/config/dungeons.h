#pragma once
#include <algorithm>
#include <functional>
#include <optional>
#include <string>

#include "data/enums/dungeon.h"

// Which dungeon of the rule file JDW/Rules/Dungeon-Instances a floor takes its defenders and bosses from.
namespace App::ConfigDungeons {
constexpr int DEFAULT_DUNGEON_ROOM_COUNT = 1;
constexpr int dungeons = 89;

// They follow each other, and after the last one the first comes twice.
inline std::string getDungeonIdForFloor(int floor) {
  const int index = floor < 1 ? dungeons : (floor - 1) % (dungeons + 1);
  return std::to_string(index % dungeons + 1);
}

// The first floor from this one on whose dungeon has a boss; none if no dungeon has one.
inline std::optional<int> getNextFloorWithBoss(
    int from, const std::function<bool(const std::string& dungeon)>& hasBoss) {
  for (int floor = from; floor <= from + dungeons; ++floor) {
    if (hasBoss(getDungeonIdForFloor(floor))) return floor;
  }
  return std::nullopt;
}
}  // namespace App::ConfigDungeons

namespace App::ConfigDungeonBoosts {
// Breaking one counts; other boosts do not.
constexpr bool IsBox(data::DungeonBoostType type) { return type != data::DungeonBoostType::None; }
}  // namespace App::ConfigDungeonBoosts
