#pragma once
#include <string>
#include <vector>

#include "data/economy/materials.h"
#include "engine/scene/routine.h"

// A monster's materials become rarer, for gems, or plainer. False if nothing comes of it.
namespace GameLogic {
Routine<bool> CmdCraftMonsterMaterial(std::string monsterId, data::EvoMaterialType, bool craftingUp);

// Breaks down as data::Crafting has planned it, one after the other. What is broken down when the server
// refuses stays so.
Routine<bool> CmdExecuteBreakdownSteps(std::string monsterId, std::vector<data::Crafting::Step>);
}  // namespace GameLogic
