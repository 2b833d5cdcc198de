#pragma once
#include "engine/scene/routine.h"

// Commands that change between the story and a hunt. They save the profile, ask the server to switch, and
// restart the game with the other profile. If one of these steps fails, the player stays where he is and the
// result is false. Only a hunt that is over can be left without a save.
namespace GameLogic {
// Whether the player can change between the story and a hunt now. He cannot while the run changes its phase,
// for example at the end of a district or when a boss arrives.
bool canChangeCampaignNow();
Routine<bool> CmdJoinBossHunt();   // joins the current hunt, or comes back to it
Routine<bool> CmdLeaveBossHunt();  // goes back to the story; false if that fails, or outside a hunt
}  // namespace GameLogic
