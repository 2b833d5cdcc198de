#pragma once
#include <string>
#include <vector>

#include "engine/scene/routine.h"
#include "logic/rewards/reward.h"

// Purchases in the phone's shop. The server keeps the goods until the player claims them.
namespace GameLogic {
// Requests goods that the player has paid for. Returns true once the server keeps them for him.
Routine<bool> CmdClaimPaidOffer(std::string offerId);

bool hasUnclaimedPurchases();  // whether the player has bought goods that he has not claimed
// Claims all goods that the player has bought, and returns what the ceremony shows.
Routine<std::vector<Reward>> CmdClaimPurchases();
}  // namespace GameLogic
