#pragma once
#include <string>
#include <vector>

#include "data/economy/materials.h"
#include "engine/scene/routine.h"

namespace GameLogic {
// Exchanges a monster's materials for rarer or for more common ones.
Routine<bool> CmdCraftMonsterMaterial(std::string monsterId, data::EvoMaterialType, bool craftingUp);

// Breaks materials down. Steps before a failed one are not undone.
Routine<bool> CmdExecuteBreakdownSteps(std::string monsterId, std::vector<data::Crafting::Step>);
}  // namespace GameLogic
