#pragma once
#include "engine/scene/routine.h"

// Commands to join and leave a hunt. The game then restarts.
namespace GameLogic {
// Whether the player can switch between the story and a hunt now.
bool canChangeCampaignNow();
Routine<bool> CmdJoinBossHunt();   // joins the current hunt, or comes back to it
Routine<bool> CmdLeaveBossHunt();  // goes back to the story; false if that fails, or outside a hunt
}  // namespace GameLogic
