#pragma once
#include "logic/rewards/reward.h"

namespace data {
struct ShopEntry;
}

namespace GameLogic {
// Adds what this entry sells. Currencies and potions replace amounts that the reward already has.
void addShopEntryDrop(const Player&, Reward&, std::string_view shopEntryId, bool isMysteryChest = false);
// Returns how much the entry gives, such as the number of coins; 0 for some types, such as items.
double CalculateAmount(const Player&, const data::ShopEntry&);
// Returns what the entry gives as a text, such as "+2,500".
std::string GetShopEntryDropTitle(const Player&, const data::ShopEntry&, const Reward* = nullptr);
// Returns the factor for the coins in the player's next mystery chest.
double getMysteryCoinOfferMultiplier(const Player&, std::string_view shopEntryId);
}  // namespace GameLogic
