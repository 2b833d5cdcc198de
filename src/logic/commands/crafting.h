#pragma once
#include <string>
#include <vector>

#include "data/economy/materials.h"
#include "engine/scene/routine.h"

// Exchanges a monster's materials for rarer or for more common ones. Returns false if the player has too
// little, or if the server refuses.
namespace GameLogic {
Routine<bool> CmdCraftMonsterMaterial(std::string monsterId, data::EvoMaterialType, bool craftingUp);

// Breaks materials down into more common ones, step by step as data::Crafting has planned it. If the server
// refuses a step, the steps before it stay done.
Routine<bool> CmdExecuteBreakdownSteps(std::string monsterId, std::vector<data::Crafting::Step>);
}  // namespace GameLogic
