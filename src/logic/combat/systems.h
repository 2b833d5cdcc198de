#pragma once
#include "logic/boot/logic_plan.h"

namespace GameLogic {
// Whoever fights, what they shoot, and the systems by which they do.
void addFightSystems(LogicPlan&);
}  // namespace GameLogic
