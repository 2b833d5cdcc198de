#pragma once
#include <algorithm>
#include <optional>
#include <string>

#include "data/enums/dungeon.h"

// Finds the entry of JDW/Rules/Dungeon-Instances that describes a district. This code calls a district
// `floor`.
namespace App::ConfigDungeons {
using data::DungeonThemeType;

// Gives each district a dungeon id. District 0 gets `afterLast`, and the next ones get `first` to `last`.
// Then the ids repeat, beginning with `afterLast`.
struct DungeonGroup {
  int first, last, afterLast;

  constexpr int size() const { return last - first + 2; }
  std::string getDungeonIdForFloor(int floor) const {
    const int index = floor < 1 ? size() - 1 : (floor - 1) % size();
    return std::to_string(index == size() - 1 ? afterLast : first + index);
  }

  // Returns the next floor with a boss, beginning with `fromFloor`; nothing if there is none. `hasBoss` says
  // whether the dungeon with this id has a boss. Only tests use it.
  template <class HasBoss>
  std::optional<int> getNextFloorWithBoss(int fromFloor, const HasBoss& hasBoss) const {
    for (int floor = fromFloor; floor < fromFloor + size(); ++floor) {
      if (hasBoss(getDungeonIdForFloor(floor))) return floor;
    }
    return std::nullopt;
  }
};
constexpr DungeonGroup ADVENTURE_DUNGEON_GROUP{1, 89, 1};

constexpr DungeonGroup GetDungeonGroup(DungeonThemeType theme) {
  switch (theme) {
    case DungeonThemeType::Theme001: return {1, 29, 1};
    case DungeonThemeType::Theme002: return {31, 59, 30};
    case DungeonThemeType::Theme003: return {61, 89, 60};
    case DungeonThemeType::Egypt: return {91, 119, 90};
    default: return ADVENTURE_DUNGEON_GROUP;
  }
}
}  // namespace App::ConfigDungeons

namespace App::ConfigDungeonBoosts {
// Whether this is a box that the monster can break: true for all types except None. Nothing uses it yet.
constexpr bool IsBox(data::DungeonBoostType type) { return type != data::DungeonBoostType::None; }

// Returns the number of boxes in a district that has `numValidSpawnpoints` places for boxes. Only tests use
// this.
constexpr int GetBoxSpawnCountForFloor(bool hasRetired, int floor, int numValidSpawnpoints) {
  constexpr int first = 10, last = 20;
  if (hasRetired) return numValidSpawnpoints;
  if (floor < first) return 0;
  return std::max(1, numValidSpawnpoints * (std::min(floor, last) - first) / (last - first));
}
}  // namespace App::ConfigDungeonBoosts
