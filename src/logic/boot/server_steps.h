#pragma once
#include "logic/boot/logic_plan.h"

namespace GameLogic {
// The steps of a boot that ask the servers.
void addServerSteps(LogicPlan&);

// Makes the player of the profile that the login has brought.
Routine<> createPlayer();
Routine<> initialiseGameState();  // and lets him in
}  // namespace GameLogic
