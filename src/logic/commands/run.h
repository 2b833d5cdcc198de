#pragma once
#include "engine/scene/ref.h"
#include "engine/scene/routine.h"

namespace GameLogic {
class ActiveDungeon;
class Room;

// Where and how a run starts.
struct GameplayStart {
  int floor = 0;
  bool seamlessTransition = false;  // any current run goes on, and the caller starts the fight
  bool isRetirement = false;        // whether the run follows a prestige. Nothing sets this yet
  bool loadDistrict = true;
  bool randomPlayerSpawnpoint = false;
};
// Loads the district, and places the squad.
Routine<> CmdStartGameplay(GameplayStart);
Routine<> CmdLoadDistrict(bool seamlessTransition);
// Loads a fixed block of the city in place of a district, for tests.
Routine<> CmdLoadTestScene(bool seamlessTransition);

// Ends the fight in this district and, without `seamlessTransition`, also the run.
Routine<> CmdEndGameplay(Ref<ActiveDungeon>, bool seamlessTransition);
// Empties the room, and without `seamlessTransition` also removes it.
Routine<> CmdCleanupRoom(Ref<Room>, bool seamlessTransition);
}  // namespace GameLogic
