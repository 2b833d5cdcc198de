#pragma once
#include "engine/scene/routine.h"

// Commands that switch between the story and a hunt, which restarts the game with another profile. They
// return false if the player stays where he is.
namespace GameLogic {
// Whether the player can change between the story and a hunt now. He cannot while the run changes its phase,
// for example at the end of a district or when a boss arrives.
bool canChangeCampaignNow();
Routine<bool> CmdJoinBossHunt();   // joins the current hunt, or comes back to it
Routine<bool> CmdLeaveBossHunt();  // goes back to the story; false if that fails, or outside a hunt
}  // namespace GameLogic
