#pragma once
#include <vector>

#include "engine/fields/fields.h"

namespace GameLogic {
// A group of dungeons that tell a story together. Nothing uses episodes yet.
struct Episode {
  static constexpr std::string_view table = "JDW/Episodes";
  FreeText Id, Name;
  std::vector<FreeText> DungeonIds;
  WORDS(Id)
  FIELDS(Id, Name, DungeonIds)
};
const Episode* getEpisode(std::string_view id);  // null if there is no such episode
}  // namespace GameLogic
