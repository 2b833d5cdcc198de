#include "fight/rooms/islands.h"

#include <algorithm>

#include "core/numbers/lang_util.h"
#include "data/config/dungeon_rooms.h"
#include "engine/content/resources.h"
#include "engine/scene/scene.h"
#include "fight/characters/character_instance.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/events/combat_events.h"
#include "fight/rooms/decorations.h"
#include "player/events/gameplay_events.h"

namespace GameLogic {
DEFINE_COMPONENT(MarkerSpawnPointIsland)
DEFINE_COMPONENT(IslandSpawningSystem)

Ref<MarkerSpawnPointIsland> getClosestIslandSpawnpoint(Scene& scene, Vector3 near) {
  const auto places = scene.root().findAllWithin<MarkerSpawnPointIsland>();
  const auto way = [near](auto& place) { return distance(place->object().position(), near); };
  const auto found = std::ranges::min_element(places, {}, way);
  return found == places.end() ? nullptr : *found;
}

std::vector<Ref<MarkerSpawnPointDeco>> getDecoSpawnpointMarkersForIsland(
    const MarkerSpawnPointIsland& island) {
  Scene& scene = island.scene();
  auto places = scene.root().findAllWithin<MarkerSpawnPointDeco>();
  std::erase_if(places, [&](auto& place) {
    return getClosestIslandSpawnpoint(scene, place->object().position()).get() != &island;
  });
  return places;
}

int unloadDecosForIsland(const MarkerSpawnPointIsland& island) {
  auto places = getDecoSpawnpointMarkersForIsland(island);
  std::erase_if(places, [](auto& place) { return !place->hasTriedToLoad(); });
  for (auto& place : places) place->unload();
  return int(places.size());
}

void IslandSpawningSystem::created() {
  for (auto& island : resources().all(App::ConfigDungeons::DUNGEON_ISLAND_RESOURCE_PATH))
    resources().instantiate(island, object(), false);
}

void IslandSpawningSystem::enabled() {
  on(combatEvents().CharacterSpawned, &IslandSpawningSystem::onCharacterSpawned);
  on(gameplayEvents().GameplayEndingStarted, &IslandSpawningSystem::onGameplayEnding);
  on(gameplayEvents().GameplayEnded, &IslandSpawningSystem::onGameplayEnded);
}

void IslandSpawningSystem::onCharacterSpawned(Fighter who) {
  if (!who->IsPlayerCharacter) spawnActiveIsland(who->position());
}

// Removes all decorations when the run ends. Keeps them if the run only changes or restarts its district.
void IslandSpawningSystem::onGameplayEnding(Ref<ActiveDungeon> run) {
  if (run->SeamlessTransition) return;
  for (auto& island : scene().root().findAllWithin<MarkerSpawnPointIsland>()) unloadDecosForIsland(*island);
}

void IslandSpawningSystem::spawnActiveIsland(Vector3 near) {
  const auto place = getClosestIslandSpawnpoint(scene(), near);
  if (!place || place == m_active.place) return;
  hide(m_previous);
  m_previous = std::exchange(m_active, {getRandomFreeIslandId(), place});
  SceneObject* island = object().child(m_active.id);
  if (!island) return;
  island->setPosition(place->object().position());
  island->setActive(true);
}

// Returns the name of a random island that is not visible now; empty if all are visible.
std::string IslandSpawningSystem::getRandomFreeIslandId() const {
  std::vector<std::string> free;
  for (auto& island : object().children()) {
    if (!island->isSwitchedOn()) free.push_back(island->name);
  }
  return LangUtil::GetRandomValueFromList(free);
}

void IslandSpawningSystem::hide(Island& island) {
  SceneObject* shown = object().child(island.id);
  if (shown) shown->setActive(false);
  island = {};
}

void IslandSpawningSystem::clear() {
  hide(m_previous);
  hide(m_active);
}
}  // namespace GameLogic
