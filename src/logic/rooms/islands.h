#pragma once
#include <string>
#include <vector>

#include "engine/scene/component.h"
#include "logic/characters/fighter.h"

namespace GameLogic {
class ActiveDungeon;
class MarkerSpawnPointDeco;
class Room;

// A place beside the fight for a piece of scenery.
class MarkerSpawnPointIsland : public Component {
 public:
  FIELDS()
  COMPONENT(MarkerSpawnPointIsland)
};

Ref<MarkerSpawnPointIsland> getClosestIslandSpawnpoint(Scene&, Vector3);  // none if there is none
// The places for decorations to which no other island is nearer.
std::vector<Ref<MarkerSpawnPointDeco>> getDecoSpawnpointMarkersForIsland(const MarkerSpawnPointIsland&);
int unloadDecosForIsland(const MarkerSpawnPointIsland&);  // so many were taken

// Shows scenery wherever the fight goes: a new island at the place nearest to whoever comes, and the one
// before. All others wait in the dark, so that nothing is loaded meanwhile.
class IslandSpawningSystem : public Component {
 public:
  struct Island {
    std::string id;  // empty: none
    Ref<MarkerSpawnPointIsland> place;
  };
  const Island& active() const { return m_active; }
  const Island& previous() const { return m_previous; }

  void spawnActiveIsland(Vector3 near);  // beside whom the player begins with, and then beside each newcomer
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
