#pragma once
#include <string>
#include <vector>

#include "engine/scene/routine.h"
#include "logic/rewards/reward.h"

// Purchases for money, whose goods the player then has to claim.
namespace GameLogic {
// Asks the server for the goods of a paid offer. CmdClaimPurchases() then gives them to the player.
Routine<bool> CmdClaimPaidOffer(std::string offerId);

bool hasUnclaimedPurchases();  // whether the player has bought goods that he has not claimed
// Claims all goods that the player has bought, and returns what to show him.
Routine<std::vector<Reward>> CmdClaimPurchases();
}  // namespace GameLogic
