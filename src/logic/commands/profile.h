#pragma once
#include "engine/scene/routine.h"

namespace GameLogic {
// The squad and its pet enter the game, unseen; from then on all may rely on the profile.
void CmdInitializeGameState();

// Sends the whole profile to the game server. Nothing is saved before the player has learnt the first steps:
// whoever leaves earlier begins again.
Routine<> CmdSavePlayerDataToOnlineStorage();
}  // namespace GameLogic
