#pragma once
#include "logic/boot/logic_plan.h"

namespace GameLogic {
// Adds the pools of characters and projectiles, and the systems for skills, buffs, health and death.
void addFightSystems(LogicPlan&);
}  // namespace GameLogic
