#pragma once
#include <string>
#include <vector>

#include "engine/scene/routine.h"
#include "player/rewards/reward.h"

// Purchases in the phone's shop. The server keeps the goods until the player claims them.
namespace GameLogic {
// Asks the server for the goods of a paid offer. Returns true once the player can claim these goods.
Routine<bool> CmdRequestPaidGoods(std::string offerId);

bool hasUnclaimedPurchases();  // whether the player has bought goods that he has not claimed
// Claims all goods that the player has bought, and returns what the ceremony shows.
Routine<std::vector<Reward>> CmdClaimPurchases();
}  // namespace GameLogic
