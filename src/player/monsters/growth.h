#pragma once
#include <string>

#include "engine/scene/routine.h"

// Commands that change the level and evolution of monsters.
namespace GameLogic {
// Buys the monster's next level with experience potions. Each level brings a skill point.
Routine<bool> CmdBuyMonsterLevel(std::string monsterId);

// Buys steps of evolution with the monster's own materials. Returns false if that fails, for example because
// `steps` goes beyond the next tier. `withoutEvent`: raises no event about evolution.
Routine<bool> CmdBuyMonsterEvo(std::string monsterId, int steps, bool withoutEvent = false);

// Takes one step of evolution from the monster, or a whole tier. Nothing uses it yet.
void CmdLowerMonsterEvo(const std::string& monsterId, bool wholeTier);
}  // namespace GameLogic
