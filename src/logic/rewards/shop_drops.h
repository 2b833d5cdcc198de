#pragma once
#include "logic/rewards/reward.h"

namespace data {
struct ShopEntry;
}

namespace GameLogic {
// Adds what this shop entry sells to the reward. An amount of a currency or potion replaces the one that the
// reward already has.
void addShopEntryDrop(const Player&, Reward&, std::string_view shopEntryId, bool isMysteryChest = false);
// Returns the entry's amount for this player now, such as the number of coins; 1 or 0 if its type has no
// amount. The game does not use this yet.
double CalculateAmount(const Player&, const data::ShopEntry&);
// Returns what the player gets as a text, such as "+2,500" for coins. `reward` can say how many coins these
// are. Only tests use this yet.
std::string GetShopEntryDropTitle(const Player&, const data::ShopEntry&, const Reward* = nullptr);
// Returns how many ranks of the player's best item the coins in his next mystery chest can pay. Later chests
// pay for fewer. Nothing in the game uses this yet.
double getMysteryCoinOfferMultiplier(const Player&, std::string_view shopEntryId);
}  // namespace GameLogic
