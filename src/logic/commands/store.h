#pragma once
#include <string>
#include <vector>

#include "engine/scene/routine.h"
#include "logic/commands/deal.h"
#include "logic/rewards/reward.h"
#include "online/records/rewards.h"

namespace data {
enum class PotionType : int;
}
// Purchases in the game's own shop. The commands return what to show the player; an empty list if nothing was
// bought.

namespace GameLogic {
Price priceOnShelf(const online::UserFOMOItemData&);
// Compares two items of the shop's shelf for sorting: unsold goods come first, and of these the most
// expensive. Nothing uses it yet.
bool CompareByPriceHighestToLowest(const online::UserFOMOItemData&, const online::UserFOMOItemData&);
bool isOnShelf(std::string_view setId);  // whether the shop's shelf still holds this set of goods
// Buys an item of the shop's shelf. `setId` is the set of goods that the player has seen: if there is a new
// set meanwhile, nothing is bought.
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

// Returns the price of one potion, in gems. It is 0 if this type is not sold, or if it is a revive potion and
// there is no run.
Price priceOfPotion(data::PotionType);
std::vector<Reward> CmdBuyPotion(data::PotionType);
}  // namespace GameLogic
