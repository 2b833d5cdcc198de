#pragma once
#include <string_view>

#include "logic/characters/fighter.h"

namespace GameLogic {
// Pays coins to explore a dungeon. Check first that the player has enough.
bool CmdExploreDungeon(Fighter, std::string_view dungeonId);
}  // namespace GameLogic
