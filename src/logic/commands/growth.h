#pragma once
#include <string>

#include "engine/scene/routine.h"

// Commands that change the level and evolution of monsters.
namespace GameLogic {
// Buys the monster's next level with experience potions.
Routine<bool> CmdBuyMonsterLevel(std::string monsterId);

// Buys steps of evolution with the monster's own materials.
Routine<bool> CmdBuyMonsterEvo(std::string monsterId, int steps, bool silent = false);

// Takes one step of evolution from the monster, or a whole tier. Nothing uses it yet.
void CmdLowerMonsterEvo(const std::string& monsterId, bool wholeTier);
}  // namespace GameLogic
