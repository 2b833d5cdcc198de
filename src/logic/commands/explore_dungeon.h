#pragma once
#include <string_view>

#include "logic/characters/fighter.h"

namespace GameLogic {
// Explores a dungeon for coins, even if the player has too few. Returns false if there is no such dungeon.
bool CmdExploreDungeon(Fighter, std::string_view dungeonId);
}  // namespace GameLogic
