#include "fight/commands/explore_dungeon.h"

#include "data/enums/resource_type.h"
#include "fight/characters/character_instance.h"
#include "fight/dungeon/dungeon_resources.h"
#include "player/binder.h"
#include "player/commands/resources.h"
#include "player/events/gameplay_events.h"
#include "player/profile/player.h"

namespace GameLogic {
bool CmdExploreDungeon(Fighter character, std::string_view dungeonId) {
  const auto* dungeon = Binder::DungeonResources->getResource(dungeonId);
  if (!dungeon) return false;
  auto& progress = player().progress;
  if (!progress.hasExploredDungeon(dungeon->Id)) progress.DungeonExplored.push_back({dungeon->Id});
  CmdGainResources(data::ResourceType::Coin, -dungeon->ExploreCost);
  gameplayEvents().DungeonExplored(character, dungeon->Id);
  return true;
}
}  // namespace GameLogic
