#include "fight/rooms/blocks.h"

#include "core/numbers/lang_util.h"
#include "data/config/dungeon_rooms.h"
#include "engine/content/resources.h"
#include "engine/scene/layers.h"
#include "engine/scene/scene_object.h"
#include "engine/system/log.h"

namespace GameLogic {
DEFINE_COMPONENT(DungeonBlock)

void DungeonBlock::load(data::DungeonThemeType theme, bool withoutObstacles) {
  unload();
  if (SceneObject* preview = object().child("RoomBuilderContent")) preview->destroyNow();
  if (BlockType == data::DungeonBlockType::UNSPECIFIED) return;
  using App::ConfigDungeons::Tile;
  LangUtil::Weights<const Tile*> pool;
  for (auto& tile : App::ConfigDungeons::DUNGEON_BLOCK_POOLS()) {
    if (tile.theme == theme && tile.type == BlockType && !(withoutObstacles && tile.isObstacle))
      pool.emplace_back(&tile, tile.weight);
  }
  const Tile* chosen = LangUtil::GetKeyFromDictionaryWithWeights(pool);
  if (!chosen)
    return logError(withoutObstacles ? "Cannot spawn non-obstacle block in tutorial dungeon, skipping block.."
                                     : "no floor tile of the theme " + std::string(nameOf(theme)) + " fits " +
                                           object().name + ", which stays empty");
  m_tile = resources().instantiate(chosen->prefab, object());
  if (!m_tile) return;
  m_tile->name += INSTANCE_POSTFIX;
  if (chosen->isObstacle) m_tile->layer = Layer::Obstacles;
  DontSpawnDecosAbove = chosen->keepsDecosAway;
  if (chosen->lockRotation) return;
  const auto& angles = App::ConfigDungeons::DUNGEON_BLOCK_RANDOMIZED_STARTING_ROTATION;
  const float angle = angles[size_t(gameRandom().whole(0, int(angles.size())))];
  m_tile->setLocalRotation(Quaternion::around({0, 1, 0}, angle));
}

void DungeonBlock::unload() {
  if (m_tile) m_tile->destroyNow();
  DontSpawnDecosAbove = false;
}
}  // namespace GameLogic
