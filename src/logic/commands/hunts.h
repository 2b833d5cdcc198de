#pragma once
#include "engine/scene/routine.h"

// Between the story and a hunt. Each way is a save, a switch on the server and a new start of the game with
// the other profile. If anything is refused on the way, the player stays where he is. False then.
namespace GameLogic {
bool canChangeCampaignNow();       // else as soon as the fight has gone on
Routine<bool> CmdJoinBossHunt();   // the one that runs, for the first time or once more
Routine<bool> CmdLeaveBossHunt();  // nothing happens outside a hunt
}  // namespace GameLogic
