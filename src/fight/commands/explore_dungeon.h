#pragma once
#include <string_view>

#include "player/characters/fighter.h"

namespace GameLogic {
// Pays coins to explore a dungeon, without checking that the player has enough. Returns false if there is no
// such dungeon.
bool CmdExploreDungeon(Fighter, std::string_view dungeonId);
}  // namespace GameLogic
