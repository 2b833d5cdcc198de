#include "fight/rooms/dungeon_moods.h"

#include <algorithm>

#include "engine/content/check.h"
#include "engine/content/resources.h"

namespace GameLogic {
namespace {
const bool registeredAtStart = registerTableToCheck<DungeonMood>(DungeonMood::table);
}

const DungeonMood* DungeonMoodResources::getResource(std::string_view id) {
  static const auto moods = resources().table<DungeonMood>(DungeonMood::table);
  const auto found = std::ranges::find_if(moods, [id](auto& mood) { return mood.Id == id; });
  return found == moods.end() ? nullptr : &*found;
}
}  // namespace GameLogic
