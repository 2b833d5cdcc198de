#include "fight/rooms/room_layout.h"

#include "data/config/dungeon_rooms.h"
#include "engine/content/resources.h"
#include "engine/scene/scene_object.h"
#include "engine/system/log.h"
#include "fight/rooms/blocks.h"
#include "fight/rooms/decorations.h"
#include "fight/rooms/islands.h"

namespace GameLogic {
DEFINE_COMPONENT(RoomLayout)

void RoomLayout::load() {
  clear();
  const std::string path = std::string(App::ConfigDungeons::ROOM_LAYOUT_RESOURCE_PATH) + "/" + Id;
  m_placed = resources().instantiate(path, object());
  if (!m_placed) return logError("Object layout not found: " + path);
  if (m_placed->findWithin<MarkerSpawnPointDeco>() && !m_placed->findWithin<MarkerSpawnPointIsland>())
    logError("Decos require at least one island spawnpoint.");
}

void RoomLayout::clear() {
  if (m_placed) m_placed->destroyNow();
}

void RoomLayout::addThemeContent(data::DungeonThemeType theme, bool isTutorialDungeon) {
  for (auto& block : object().findAllWithin<DungeonBlock>()) block->load(theme, isTutorialDungeon);
  for (auto& place : object().findAllWithin<MarkerSpawnPointDeco>()) place->load(theme);
  if (m_fog) m_fog->destroyNow();
  const auto fog = App::ConfigDungeons::GetFogIdForTheme(theme);
  if (!fog.empty()) m_fog = resources().instantiate(fog, object());
}
}  // namespace GameLogic
