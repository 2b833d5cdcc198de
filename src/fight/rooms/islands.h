#pragma once
#include <string>
#include <vector>

#include "engine/scene/component.h"
#include "player/characters/fighter.h"

namespace GameLogic {
class ActiveDungeon;
class MarkerSpawnPointDeco;
class Room;

// A place beside the fight where an island can appear. An island is a piece of scenery.
class MarkerSpawnPointIsland : public Component {
 public:
  FIELDS()
  COMPONENT(MarkerSpawnPointIsland)
};

// Returns the spawn point for islands that is nearest to `near`, or null. An island is a piece of scenery.
Ref<MarkerSpawnPointIsland> getClosestIslandSpawnpoint(Scene&, Vector3 near);
// Returns the places for decorations that are nearer to this island than to any other.
std::vector<Ref<MarkerSpawnPointDeco>> getDecoSpawnpointMarkersForIsland(const MarkerSpawnPointIsland&);
// Removes the decorations around this island. Returns at how many places the game had tried to put a
// decoration.
int unloadDecosForIsland(const MarkerSpawnPointIsland&);

// Shows pieces of scenery, called islands, near new defenders. Hidden islands stay loaded, to avoid loading
// in a fight.
class IslandSpawningSystem : public Component {
 public:
  struct Island {
    std::string id;  // the island's name; empty: no island
    Ref<MarkerSpawnPointIsland> place;
  };
  const Island& active() const { return m_active; }
  const Island& previous() const { return m_previous; }

  // Shows a random island, a piece of scenery, at the island place nearest to this point. Hides all but the
  // latest two. Does nothing if the newest island is already there.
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
