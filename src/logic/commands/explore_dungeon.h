#pragma once
#include <string_view>

#include "logic/characters/fighter.h"

namespace GameLogic {
// Its owner pays what the dungeon asks for, and it counts as explored. Whoever offers it looks first whether
// he can afford it. False if there is no such dungeon.
bool CmdExploreDungeon(Fighter, std::string_view dungeonId);
}  // namespace GameLogic
