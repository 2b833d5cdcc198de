#include "fight/commands/load_room.h"

#include <algorithm>

#include "core/numbers/lang_util.h"
#include "data/config/dungeon_rooms.h"
#include "engine/scene/scene.h"
#include "engine/space/navigation.h"
#include "fight/commands/run.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/dungeon_resources.h"
#include "fight/dungeon/markers.h"
#include "fight/rooms/room_layout.h"
#include "player/binder.h"
#include "player/events/gameplay_events.h"

namespace GameLogic {
namespace {
// Returns the name of a random layout: in the tutorial, one of the dungeon's own; otherwise a default one.
std::string chooseLayout(const ActiveDungeon& run, const Dungeon* dungeon) {
  const bool hasOwn = run.isTutorialDungeon() && dungeon && !dungeon->LayoutPool.empty();
  return LangUtil::GetRandomValueFromList(hasOwn ? dungeon->LayoutPool
                                                 : App::ConfigDungeons::DEFAULT_DUNGEON_LAYOUT_POOL);
}
}  // namespace

Routine<> CmdLoadRoom(Ref<RoomLayout> layout, bool keepsRoom) {
  const auto run = activeRun();
  if (run && run->ActiveRoom) co_await CmdCleanupRoom(run->ActiveRoom.get(), keepsRoom);
  if (!run || !layout) co_return;
  if (!run->ActiveRoom) run->ActiveRoom = std::make_shared<Room>();
  const auto* dungeon = Binder::DungeonResources->getResource(run->DungeonId);
  layout->Id = chooseLayout(*run, dungeon);
  layout->load();
  layout->addThemeContent(dungeon ? dungeon->Theme : data::DungeonThemeType::Theme001,
                          run->isTutorialDungeon());
  co_await nextFrame();
  if (!run || !run->ActiveRoom || !layout) co_return;
  Room& room = *run->ActiveRoom;
  navigationOf(layout->scene()).rebuildWalkGrid();
  room.CharacterSpawnpoints = readSpawnpoints(layout->object());
  for (auto& character : Binder::GameState.PersistentCharacters) {
    if (!std::ranges::count(room.ActiveCharacters, character)) room.ActiveCharacters.push_back(character);
  }
  gameplayEvents().RoomLoaded(run->ActiveRoom.get());
}
}  // namespace GameLogic
