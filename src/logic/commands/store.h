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

// Commands to buy in the game's shop. They return what to show the player.
namespace GameLogic {
Price priceOnShelf(const online::UserFOMOItemData&);
// Sorts unsold goods first, then by falling price. Nothing uses this yet.
bool CompareByPriceHighestToLowest(const online::UserFOMOItemData&, const online::UserFOMOItemData&);
bool isOnShelf(std::string_view setId);  // whether the shop's shelf still holds this set of goods
// Buys goods from the shelf, if it still has the set that the player saw.
Routine<std::vector<Reward>> CmdBuyFromShelf(std::string setId, int slotIndex);

// A pack of buffs for the current hunt. The player gets them as cards.
struct HuntPack {
  int common = 0, epic = 0;  // how many common and epic buffs are in the pack
  Price price = {};
};
// Packs are counted from 0. If there is none with this number, it has no price.
HuntPack huntPack(int number);
Routine<std::vector<Reward>> CmdBuyHuntPack(int number);

// Returns the price of one potion, in gems; 0 if this potion cannot be bought now.
Price priceOfPotion(data::PotionType);
std::vector<Reward> CmdBuyPotion(data::PotionType);
}  // namespace GameLogic
