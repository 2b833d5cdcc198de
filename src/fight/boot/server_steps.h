#pragma once
#include "fight/boot/logic_plan.h"

namespace GameLogic {
// Adds to the plan the steps that need the servers: connecting, logging in and saving.
void addServerSteps(LogicPlan&);

// Creates the player from the profile that the server sent at the login. Logs in again if that was long ago.
Routine<> createPlayerFromLogin();
Routine<> createSquadAndGrantEarnings();
}  // namespace GameLogic
