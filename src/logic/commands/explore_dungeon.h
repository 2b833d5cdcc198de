#pragma once
#include <string_view>

#include "logic/characters/fighter.h"

namespace GameLogic {
// Marks the dungeon as explored, and takes its price. The caller has to check first whether the player can
// afford it. Returns false if there is no such dungeon.
bool CmdExploreDungeon(Fighter, std::string_view dungeonId);
}  // namespace GameLogic
