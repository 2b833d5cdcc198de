#pragma once
#include "logic/rewards/reward.h"

namespace data {
struct ShopEntry;
}

namespace GameLogic {
// Fills the bag with what an entry of the shop's catalogue stands for; only its name comes in if that is not
// for bags. From mystery chests the player gets fewer coins each time.
void addShopEntryDrop(const Player&, Reward&, std::string_view shopEntryId, bool isMysteryChest = false);
// How much of it there is by now; 1 for what is not counted, 0 for what has no amount at all.
double CalculateAmount(const Player&, const data::ShopEntry&);
// "+2.50K", or its name if it cannot be counted. Of coins, those that the bag has, if there is one.
std::string GetShopEntryDropTitle(const Player&, const data::ShopEntry&, const Reward* = nullptr);
double getMysteryCoinOfferMultiplier(const Player&, std::string_view shopEntryId);  // upgrades' worth
}  // namespace GameLogic
