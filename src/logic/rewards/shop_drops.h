#pragma once
#include "logic/rewards/reward.h"

namespace data {
struct ShopEntry;
}

namespace GameLogic {
// Adds the content of a shop entry to the reward. Entries that no reward can contain add only their id. From
// mystery chests the player gets fewer coins each time.
void addShopEntryDrop(const Player&, Reward&, std::string_view shopEntryId, bool isMysteryChest = false);
// Returns how much the entry contains for this player now. It is 1 for things that are not counted, and 0 for
// those without an amount.
double CalculateAmount(const Player&, const data::ShopEntry&);
// Returns a text such as "+2.50K", or the entry's name if it has no amount to show. If a reward is given, the
// text says how many coins it has.
std::string GetShopEntryDropTitle(const Player&, const data::ShopEntry&, const Reward* = nullptr);
// Returns the size of the coin bundle in a mystery chest, measured in item upgrades that it pays.
double getMysteryCoinOfferMultiplier(const Player&, std::string_view shopEntryId);
}  // namespace GameLogic
