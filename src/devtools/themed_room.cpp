#include "devtools/themed_room.h"

#include "data/config/dungeon_rooms.h"
#include "engine/scene/scene_object.h"
#include "fight/rooms/decorations.h"

namespace DebugView {
DEFINE_COMPONENT(ThemedRoom)

Routine<> ThemedRoom::show() {
  constexpr double toLook = 4;
  const auto layout = object().findWithin<GameLogic::RoomLayout>();
  const auto islands = object().findWithin<GameLogic::IslandSpawningSystem>();
  layout->Id = App::ConfigDungeons::DEFAULT_DUNGEON_LAYOUT_POOL.front();
  layout->load();
  for (int turn = 0;; ++turn) {
    using enum data::DungeonThemeType;
    constexpr std::array themes{Theme001, Theme002, Theme003, Egypt};
    layout->addThemeContent(themes[size_t(turn) % themes.size()], false);
    for (auto& thing : layout->object().findAllWithin<GameLogic::DungeonDeco>())
      thing->refreshLights({1, 0.7f, 0.3f, 1}, 1);
    islands->spawnActiveIsland({turn % 2 == 0 ? -10.f : 10.f, 0, 0});
    co_await seconds(toLook);
  }
}
}  // namespace DebugView
