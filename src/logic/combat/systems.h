#pragma once
#include "logic/boot/logic_plan.h"

namespace GameLogic {
// Adds the pools of characters and projectiles, and all systems of the fight.
void addFightSystems(LogicPlan&);
}  // namespace GameLogic
