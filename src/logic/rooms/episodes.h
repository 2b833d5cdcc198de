#pragma once
#include <vector>

#include "engine/fields/fields.h"

namespace GameLogic {
// Dungeons that tell a story together.
struct Episode {
  static constexpr std::string_view table = "JDW/Episodes";
  FreeText Id, Name;
  std::vector<FreeText> DungeonIds;
  WORDS(Id)
  FIELDS(Id, Name, DungeonIds)
};
const Episode* getEpisode(std::string_view id);  // none if there is no such episode
}  // namespace GameLogic
