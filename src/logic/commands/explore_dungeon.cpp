#include "logic/commands/explore_dungeon.h"

#include "data/enums/resource_type.h"
#include "logic/binder.h"
#include "logic/characters/character_instance.h"
#include "logic/commands/resources.h"
#include "logic/dungeon/dungeon_resources.h"
#include "logic/events/gameplay_events.h"
#include "logic/player/player.h"

namespace GameLogic {
bool CmdExploreDungeon(Fighter character, std::string_view dungeonId) {
  const auto* dungeon = Binder::DungeonResources->getResource(dungeonId);
  if (!dungeon) return false;
  auto& progress = player().progress;
  if (!progress.hasExplored(dungeon->Id)) progress.DungeonExplored.push_back({dungeon->Id});
  CmdGainResources(data::ResourceType::Coin, -dungeon->ExploreCost);
  gameplayEvents().DungeonExplored(character, dungeon->Id);
  return true;
}
}  // namespace GameLogic
