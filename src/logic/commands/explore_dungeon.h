#pragma once
#include <string_view>

#include "logic/characters/fighter.h"

namespace GameLogic {
// Marks the dungeon as explored and takes the coins for it, without checking that the player has enough.
// Returns false if the dungeon does not exist.
bool CmdExploreDungeon(Fighter, std::string_view dungeonId);
}  // namespace GameLogic
