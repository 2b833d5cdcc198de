#pragma once
#include "logic/boot/logic_plan.h"

namespace GameLogic {
// Adds the steps of the start that need the servers.
void addServerSteps(LogicPlan&);

// Creates the player from the profile that the login has brought.
Routine<> createPlayer();
Routine<> initialiseGameState();  // creates the player's squad, and grants offline earnings
}  // namespace GameLogic
