#pragma once
#include <string_view>

#include "logic/characters/fighter.h"

namespace GameLogic {
// Marks the dungeon as explored, and takes the coins that this costs. The caller has to check first whether
// the player has enough. Returns false if there is no such dungeon.
bool CmdExploreDungeon(Fighter, std::string_view dungeonId);
}  // namespace GameLogic
