#pragma once
#include <string>
#include <vector>

#include "engine/scene/routine.h"
#include "online/records/rewards.h"
#include "player/commands/deal.h"
#include "player/rewards/reward.h"

// Purchases with gems. The commands return what to show the player; nothing if a purchase fails.
namespace GameLogic {
Price priceOnShelf(const online::UserFOMOItemData&);
// For sorting the shop's shelf: unsold goods first, then by falling price. Nothing uses this yet.
bool CompareByPriceHighestToLowest(const online::UserFOMOItemData&, const online::UserFOMOItemData&);
bool isOnShelf(std::string_view setId);  // whether the shop's shelf still holds this set of goods
// Buys an item of the shop's shelf, unless the goods have changed since the player saw the set `setId`.
Routine<std::vector<Reward>> CmdBuyFromShelf(std::string setId, int slotIndex);

// A pack of buffs for the current hunt. The player gets them as cards.
struct HuntPack {
  int common = 0, epic = 0;  // how many common and epic buffs are in the pack
  Price price = {};
};
// Returns the hunt pack with this number, from 0. If there is none, the price is empty and nothing can be
// bought.
HuntPack huntPack(int number);
Routine<std::vector<Reward>> CmdBuyHuntPack(int number);
}  // namespace GameLogic
