#pragma once
#include "fight/boot/logic_plan.h"

namespace GameLogic {
// Adds the pools of characters and projectiles, and the systems of a fight, such as those for skills, perks,
// frenzies and health.
void addFightSystems(LogicPlan&);
}  // namespace GameLogic
