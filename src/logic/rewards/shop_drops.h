#pragma once
#include "logic/rewards/reward.h"

namespace GameLogic {
// Fills the bag with what an entry of the shop's catalogue stands for; only its name comes in if that is not
// for bags. From mystery chests the player gets fewer coins each time.
void addShopEntryDrop(const Player&, Reward&, std::string_view shopEntryId, bool isMysteryChest = false);
double getMysteryCoinOfferMultiplier(const Player&, std::string_view shopEntryId);  // upgrades' worth
}  // namespace GameLogic
