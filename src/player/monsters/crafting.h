#pragma once
#include <string>
#include <vector>

#include "data/economy/materials.h"
#include "engine/scene/routine.h"

namespace GameLogic {
// Exchanges a monster's materials for rarer (`craftingUp`) or more common ones; the rarest ones also cost
// gems. Returns false if that fails.
Routine<bool> CmdCraftMonsterMaterial(std::string monsterId, data::EvoMaterialType given, bool craftingUp);

// Breaks materials down as data::Crafting has planned it. If a step fails, the steps before it stay done.
Routine<bool> CmdExecuteBreakdownSteps(std::string monsterId, std::vector<data::Crafting::CraftingStep>);
}  // namespace GameLogic
