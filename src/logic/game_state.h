#pragma once
#include <memory>
#include <vector>

#include "logic/characters/fighter.h"

namespace GameLogic {
class ActiveDungeon;
class Player;
class Room;

// Everything that the running game knows. A hard reset begins it anew.
struct GameState {
  std::shared_ptr<GameLogic::Player> Player;                // none until the profile is loaded
  std::shared_ptr<GameLogic::ActiveDungeon> ActiveDungeon;  // the run; none between two of them
  std::vector<Fighter> PersistentCharacters;                // who goes along from room to room
};

// ---- what everybody asks
Player& player();         // only once the profile is loaded
Fighter activeMonster();  // of the player's squad, who fights now
Ref<ActiveDungeon> activeRun();
Ref<Room> activeRoom();
}  // namespace GameLogic
