#pragma once
#include "engine/scene/ref.h"
#include "engine/scene/routine.h"

namespace GameLogic {
class ActiveDungeon;
class Room;

// Where and how a run starts.
struct GameplayStart {
  int floor = 0;
  bool seamlessTransition = false;  // the current run goes on, usually in the same street
  bool isRetirement = false;        // whether the run follows a prestige. Nothing sets this yet
  bool loadDistrict = true;
  bool randomPlayerSpawnpoint = false;
};
// Loads the district, places the squad, and starts the first phase of the run. With `seamlessTransition` no
// phase is started: the caller has to do that.
Routine<> CmdStartGameplay(GameplayStart);
Routine<> CmdLoadDistrict(bool seamlessTransition);
// Loads a fixed block of the city in place of a district, for tests.
Routine<> CmdLoadTestScene(bool seamlessTransition);

// Ends the run: empties the room, and resets the squad unless `seamlessTransition` is set.
Routine<> CmdEndGameplay(Ref<ActiveDungeon>, bool seamlessTransition);
// Removes all shots, boxes and characters from the room, except for the squad and its pet. Removes the room,
// too, unless `seamlessTransition` is set.
Routine<> CmdCleanupRoom(Ref<Room>, bool seamlessTransition);
}  // namespace GameLogic
