#pragma once
#include "player/rewards/reward.h"

namespace data {
struct ShopEntry;
}

namespace GameLogic {
// Adds what the shop entry sells. For a currency or potion, this replaces the amount that the reward already
// has.
void addShopEntryDrop(const Player&, Reward&, std::string_view shopEntryId, bool isMysteryChest = false);
// Returns the entry's amount for this player, such as the number of coins. The game does not use this yet.
double CalculateAmount(const Player&, const data::ShopEntry&);
// Returns what the entry gives, such as "+2,500". For coins, `coinsFrom` can give the amount. Only tests use
// this yet.
std::string GetShopEntryDropTitle(const Player&, const data::ShopEntry&, const Reward* coinsFrom = nullptr);
// Returns the value that replaces the shop entry's `m_size` if the coins are in a mystery chest. The value
// falls as Shop::MysteryChestsWithCoinsConsumed grows. The game gives no such coins yet.
double getMysteryCoinOfferMultiplier(const Player&, std::string_view shopEntryId);
}  // namespace GameLogic
