#include "player/commands/rename.h"

#include "data/localisation/localisation_utility.h"
#include "player/events/player_events.h"
#include "player/game_state.h"
#include "player/profile/player.h"
#include "player/profile/save_service.h"
#include "player/profile/settings.h"

namespace GameLogic {
void CmdRenamePlayer(const std::string& typed) {
  const std::string name = data::cleanName(typed);
  if (name.empty()) return;
  Settings& settings = player().settings;
  settings.HeroNamingCount += name != settings.Name;
  settings.Name = name;
  settings.HasGivenCustomName = true;
  settings.ShowInLocalLeaderboards = name != data::L("HERO_CHAMPION");
  saveSoon();
  playerEvents().PlayerRenamed();
}
}  // namespace GameLogic
