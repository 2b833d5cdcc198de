#pragma once
#include "logic/boot/logic_plan.h"

namespace GameLogic {
// Adds the systems of the fight, and the object pools for characters and projectiles.
void addFightSystems(LogicPlan&);
}  // namespace GameLogic
