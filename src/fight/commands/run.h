#pragma once
#include "engine/scene/ref.h"
#include "engine/scene/routine.h"

namespace GameLogic {
class ActiveDungeon;
class Room;

// Options for CmdStartGameplay(), which prepares a district and places the squad there.
struct GameplayStart {
  int floor = 0;
  bool seamlessTransition = false;  // true: the current run goes on, if there is one; false: a new run starts
  bool isRetirement = false;        // whether the run follows a prestige. Nothing sets this yet
  bool loadDistrict = true;         // false: the loaded streets stay. Nothing sets it to false yet
  bool randomPlayerSpawnpoint = false;
};
// Prepares a district for the fight, and places the squad there. With `seamlessTransition`, the caller must
// then start the fight.
Routine<> CmdStartGameplay(GameplayStart);
Routine<> CmdLoadDistrict(bool keepsRoom);
// Loads a fixed block of the city in place of a district, for tests. `keepsRoom`: if the block is already
// loaded, uses it again.
Routine<> CmdLoadTestScene(bool keepsRoom);

// Ends the fight in the district, and calls CmdCleanupRoom(). Without `runGoesOn`, the run ends, too.
Routine<> CmdEndGameplay(Ref<ActiveDungeon>, bool runGoesOn);
// Removes what the fight has left in the room, such as defenders. Without `keepsRoom`, also removes the room.
Routine<> CmdCleanupRoom(Ref<Room>, bool keepsRoom);
}  // namespace GameLogic
