#pragma once
#include "engine/scene/routine.h"

// Changes between the story and a hunt: saves the profile, asks the server to switch, and restarts the game
// with the other profile. If one of these steps fails, the player stays where he is and the result is false.
namespace GameLogic {
bool canChangeCampaignNow();       // false while a district ends or a boss arrives
Routine<bool> CmdJoinBossHunt();   // joins the current hunt, or comes back to it
Routine<bool> CmdLeaveBossHunt();  // goes back to the story; false outside a hunt
}  // namespace GameLogic
