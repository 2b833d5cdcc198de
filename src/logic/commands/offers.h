#pragma once
#include <string>
#include <vector>

#include "engine/scene/routine.h"
#include "logic/rewards/reward.h"

// Purchases for money, whose goods the player then has to claim.
namespace GameLogic {
// Requests the goods of a paid offer, which the player can then claim.
Routine<bool> CmdClaimPaidOffer(std::string offerId);

bool hasUnclaimedPurchases();  // whether the player has bought goods that he has not claimed
// Claims all goods that the player has bought, and returns what the ceremony shows.
Routine<std::vector<Reward>> CmdClaimPurchases();
}  // namespace GameLogic
