#pragma once
#include <string>
#include <vector>

#include "engine/scene/routine.h"
#include "logic/rewards/reward.h"

// What the player buys at the phone's shop. The server keeps it for him until he takes it, also if the game
// ends in between.
namespace GameLogic {
// True as soon as the server keeps what was offered.
Routine<bool> CmdBuyOffer(std::string offerId);

bool hasPurchases();                               // that wait for him
Routine<std::vector<Reward>> CmdClaimPurchases();  // gives back what the ceremony shows
}  // namespace GameLogic
