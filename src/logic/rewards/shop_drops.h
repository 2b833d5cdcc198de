#pragma once
#include "logic/rewards/reward.h"

namespace data {
struct ShopEntry;
}

namespace GameLogic {
// Adds the content of a shop entry to the reward. Currencies and potions replace those of the same type in
// the reward. If a reward cannot hold the entry's content, only the entry's id is added. `isMysteryChest`:
// the more such chests the player has had, the fewer coins he gets.
void addShopEntryDrop(const Player&, Reward&, std::string_view shopEntryId, bool isMysteryChest = false);
// Returns the entry's amount for this player now, such as the number of coins. Returns 1 for chests, mystery
// items, pet outfits, packs of hunt buffs and experience potions, however many these are. Returns 0 for other
// entries, such as items, boosts and pet bundles. Nothing in the game uses this yet.
double CalculateAmount(const Player&, const data::ShopEntry&);
// Returns what the player gets for this entry, such as "+2,500", or "+XP" for experience. If the entry has no
// amount, returns its title; for packs of mega boxes, an empty text. If `reward` is given, a coin bundle
// shows the coins of that reward. Only tests use this yet.
std::string GetShopEntryDropTitle(const Player&, const data::ShopEntry&, const Reward* = nullptr);
// Returns how many ranks of the player's best item the coins in a mystery chest pay for. Nothing in the game
// uses this yet.
double getMysteryCoinOfferMultiplier(const Player&, std::string_view shopEntryId);
}  // namespace GameLogic
