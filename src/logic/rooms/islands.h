#pragma once
#include <string>
#include <vector>

#include "engine/scene/component.h"
#include "logic/characters/fighter.h"

namespace GameLogic {
class ActiveDungeon;
class MarkerSpawnPointDeco;
class Room;

// A place beside the fight where an island, which is a piece of scenery, can appear.
class MarkerSpawnPointIsland : public Component {
 public:
  FIELDS()
  COMPONENT(MarkerSpawnPointIsland)
};

Ref<MarkerSpawnPointIsland> getClosestIslandSpawnpoint(Scene&, Vector3);  // null if the scene has none
// Returns the places for decorations that are nearer to this island than to any other one.
std::vector<Ref<MarkerSpawnPointDeco>> getDecoSpawnpointMarkersForIsland(const MarkerSpawnPointIsland&);
int unloadDecosForIsland(const MarkerSpawnPointIsland&);  // returns how many were removed

// Shows scenery beside the fight. Whenever a defender appears, a random island moves to the nearest place. It
// and the one before are visible. All others are loaded and hidden, so that nothing has to be loaded during
// the fight.
class IslandSpawningSystem : public Component {
 public:
  struct Island {
    std::string id;  // empty: there is none
    Ref<MarkerSpawnPointIsland> place;
  };
  const Island& active() const { return m_active; }
  const Island& previous() const { return m_previous; }

  // Moves a random island to the place that is nearest to this point, unless the active one is there already.
  void spawnActiveIsland(Vector3 near);
  void clear();

  FIELDS()
  COMPONENT(IslandSpawningSystem)

 private:
  void created() override;
  void enabled() override;
  void onCharacterSpawned(Fighter);
  void onGameplayEnding(Ref<ActiveDungeon>);
  void onGameplayEnded(Ref<ActiveDungeon>) { clear(); }
  std::string getRandomFreeIslandId() const;
  void hide(Island&);

  Island m_active, m_previous;
};
}  // namespace GameLogic
