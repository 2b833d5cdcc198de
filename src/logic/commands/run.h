#pragma once
#include "engine/scene/ref.h"
#include "engine/scene/routine.h"

namespace GameLogic {
class ActiveDungeon;
class Room;

// How a run comes to a district.
struct GameplayStart {
  int floor = 0;
  bool seamlessTransition = false;  // the run that is there goes on, in the same street
  bool isRetirement = false;        // right after a prestige
  bool loadDistrict = true;
  bool randomPlayerSpawnpoint = false;
};
// Loads the district, puts the squad where it begins, and opens the run. One that is seamless is opened by
// whoever asked for it.
Routine<> CmdStartGameplay(GameplayStart);
Routine<> CmdLoadDistrict(bool seamlessTransition);
// In place of any district one block of the city that is always the same, for trying things.
Routine<> CmdLoadTestScene(bool seamlessTransition);

// The run is over: the squad lies in wait, the room is empty.
Routine<> CmdEndGameplay(Ref<ActiveDungeon>, bool seamlessTransition);
// Everybody and everything but the squad leaves; a room that is not seamless is left behind, too.
Routine<> CmdCleanupRoom(Ref<Room>, bool seamlessTransition);
}  // namespace GameLogic
