#include "fight/rooms/episodes.h"

#include <algorithm>

#include "engine/content/check.h"
#include "engine/content/resources.h"
#include "fight/dungeon/dungeon_resources.h"
#include "fight/rooms/weekday_events.h"
#include "player/profile/ranks.h"

namespace GameLogic {
namespace {
// Parses all rule files when the content is checked. Otherwise a wrong file would only be noticed in the
// running game.
void checkRuleFiles(Resources&) {
  LevelUpRules();
  DungeonResources();
  DungeonEventRules();
}
const bool registeredAtStart =
    registerTableToCheck<Episode>(Episode::table) && registerTableRule(Episode::table, checkRuleFiles);
}  // namespace

const Episode* getEpisode(std::string_view id) {
  static const auto episodes = resources().table<Episode>(Episode::table);
  const auto found = std::ranges::find_if(episodes, [id](auto& episode) { return episode.Id == id; });
  return found == episodes.end() ? nullptr : &*found;
}
}  // namespace GameLogic
