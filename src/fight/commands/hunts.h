#pragma once
#include "engine/scene/routine.h"

// Commands with which the player joins a hunt, and leaves it again. The game then restarts with another
// profile.
namespace GameLogic {
// Whether the player can switch between the story and a hunt now. The commands below wait for that.
bool canChangeCampaignNow();
Routine<bool> CmdSwitchToBossHunt();  // joins the current hunt, or comes back to it
Routine<bool> CmdSwitchToStory();     // goes back to the story; false if that fails, or outside a hunt
}  // namespace GameLogic
