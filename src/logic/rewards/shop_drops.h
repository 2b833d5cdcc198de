#pragma once
#include "logic/rewards/reward.h"

namespace data {
struct ShopEntry;
}

namespace GameLogic {
// Adds what this shop entry sells to the reward. But an amount of a currency or potion replaces the amount
// that the reward already has. For goods that a Reward has no member for, such as mega boxes, only the
// entry's id is added.
//
// `isMysteryChest`: the more such chests the player has had, the fewer coins he gets.
void addShopEntryDrop(const Player&, Reward&, std::string_view shopEntryId, bool isMysteryChest = false);
// Returns the entry's amount for this player now, such as the number of coins. Returns 1 for chests, mystery
// items, pet outfits, packs of hunt buffs and experience potions, however many these are. Returns 0 for other
// entries, such as items, boosts and pet bundles. Nothing in the game uses this yet.
double CalculateAmount(const Player&, const data::ShopEntry&);
// Returns a text that says what the player gets, such as "+2,500" for coins. For an entry without an amount,
// this is its title. If `reward` is given and the entry sells coins, shows the coins in `reward` instead.
// Only tests use this yet.
std::string GetShopEntryDropTitle(const Player&, const data::ShopEntry&, const Reward* = nullptr);
// The coins in a mystery chest are enough to pay for some more ranks of the player's best item. Returns this
// number of ranks, which can be a fraction. Nothing in the game uses this yet.
double getMysteryCoinOfferMultiplier(const Player&, std::string_view shopEntryId);
}  // namespace GameLogic
