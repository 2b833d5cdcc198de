#pragma once
#include <memory>
#include <vector>

#include "player/characters/fighter.h"

namespace GameLogic {
class ActiveDungeon;
class Player;

// The state of the running game. A hard reset clears it.
struct GameState {
  std::shared_ptr<GameLogic::Player> Player;                // null until the profile is loaded
  std::shared_ptr<GameLogic::ActiveDungeon> ActiveDungeon;  // the current run; null between two runs
  std::vector<Fighter> PersistentCharacters;  // the squad and the pet, which stay when the district changes
};

Player& player();         // throws until the profile is loaded
Fighter activeMonster();  // the monster of the squad with which the player fights now
}  // namespace GameLogic
