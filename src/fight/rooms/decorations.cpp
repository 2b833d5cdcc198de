#include "fight/rooms/decorations.h"

#include "core/numbers/lang_util.h"
#include "data/config/dungeon_rooms.h"
#include "engine/content/resources.h"
#include "engine/picture/particles/effect.h"
#include "engine/scene/scene_object.h"
#include "engine/system/log.h"
#include "fight/rooms/blocks.h"

namespace GameLogic {
DEFINE_COMPONENT(DungeonDecoLayerObject)
DEFINE_COMPONENT(DungeonDeco)
DEFINE_COMPONENT(MarkerSpawnPointDeco)

namespace {
// Returns the path of the templates for these decorations, such as
// "JDW/Prefabs/DungeonDecos/Theme001/Pillar1B".
std::string templatePathOf(data::DungeonThemeType theme, data::DungeonDecoCategoryType category) {
  return std::string(App::ConfigDungeons::DUNGEON_DECO_RESOURCE_PATH) + "/" + std::string(nameOf(theme)) +
         "/" + std::string(nameOf(category));
}
}  // namespace

void DungeonDecoLayerObject::show(const DecoLayers& layers) {
  const auto shown = layers.find(Layer);
  object().setActive(shown != layers.end());
  if (shown == layers.end() || shown->second.empty()) return;
  for (auto& look : object().children()) look->setActive(look->name == shown->second);
}

void DungeonDeco::refreshRotation() {
  if (RandomRotationGranularity < 0)
    return logError("Only positive rotation values supported: " + object().name);
  if (RandomRotationGranularity == 0) return;
  const int steps = gameRandom().whole(0, 360 / RandomRotationGranularity + 1);
  object().setLocalRotation(object().local().rotation *
                            Quaternion::around({0, 1, 0}, float(steps * RandomRotationGranularity)));
}

void DungeonDeco::refreshLights(Colour colour, float intensity) {
  m_activeColor = colour;
  m_activeIntensity = intensity;
  for (auto& flame : object().findAllWithin<Effect>(true)) flame->object().setActive(intensity > 0);
}

void DungeonDeco::refreshLayers(const DecoLayers& layers) {
  for (auto& part : object().findAllWithin<DungeonDecoLayerObject>(true)) part->show(layers);
}

void MarkerSpawnPointDeco::load(data::DungeonThemeType theme, const DecoLayers& layers) {
  unload();
  if (DecoCategoryType == data::DungeonDecoCategoryType::NONE) return;
  m_isLoaded = true;
  if (!FixedDecoId.empty()) return spawnDeco(FixedDecoId, layers);
  const float chance = App::ConfigDungeons::DUNGEON_DECO_CATEGORY_SPAWN_PROBABILITY(DecoCategoryType);
  if (gameRandom().fraction() > chance || isDecorationForbidden()) return;
  const auto prefab =
      LangUtil::GetRandomValueFromList(resources().all(templatePathOf(theme, DecoCategoryType)));
  if (!prefab.empty()) spawnDeco(prefab, layers);
}

// Whether the floor tile below this place forbids decorations.
bool MarkerSpawnPointDeco::isDecorationForbidden() const {
  const auto block = object().findHereOrAbove<DungeonBlock>();
  return block && block->DontSpawnDecosAbove;
}

void MarkerSpawnPointDeco::spawnDeco(const std::string& prefab, const DecoLayers& layers) {
  m_activeDeco = resources().instantiate(prefab, object());
  const auto deco = m_activeDeco ? m_activeDeco->findHere<DungeonDeco>() : nullptr;
  if (!deco) return;
  deco->refreshLights({1, 0.5f, 0, 1}, 0);
  deco->refreshRotation();
  deco->refreshLayers(layers);
}

void MarkerSpawnPointDeco::unload() {
  if (m_activeDeco) m_activeDeco->destroyNow();
  m_isLoaded = false;
}
}  // namespace GameLogic
