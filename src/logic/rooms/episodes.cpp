#include "logic/rooms/episodes.h"

#include <algorithm>

#include "engine/content/check.h"
#include "engine/content/resources.h"

namespace GameLogic {
namespace {
const bool described = describeTable<Episode>(Episode::table);
}

const Episode* getEpisode(std::string_view id) {
  static const auto episodes = resources().table<Episode>(Episode::table);
  const auto found = std::ranges::find_if(episodes, [id](auto& episode) { return episode.Id == id; });
  return found == episodes.end() ? nullptr : &*found;
}
}  // namespace GameLogic
