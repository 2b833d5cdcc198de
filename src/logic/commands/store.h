#pragma once
#include <string>
#include <vector>

#include "engine/scene/routine.h"
#include "logic/commands/deal.h"
#include "logic/rewards/reward.h"
#include "online/records/rewards.h"

// What the store sells. It is the player's as soon as the server has said yes. Each gives back what
// the ceremony shows; nothing if it was refused or the player has too little.
namespace data {
enum class PotionType : int;
}

namespace GameLogic {
Price priceOnShelf(const online::UserFOMOItemData&);
// In order: what is not sold yet, the dearest first.
bool CompareByPriceHighestToLowest(const online::UserFOMOItemData&, const online::UserFOMOItemData&);
bool isOnSale(std::string_view setId);  // until the next goods are due
// From the window that the player has seen: meanwhile there may be another one.
Routine<std::vector<Reward>> CmdBuyFromShelf(std::string setId, int slotIndex);

// A pack of buffs for the hunt that is on. The player takes its cards when he sees them; until then they wait
// on the server.
struct HuntPack {
  int common = 0, epic = 0;  // so many buffs
  Price price = {};
};
HuntPack huntPack(int number);  // from 0; one that there is not costs nothing, and is not sold
Routine<std::vector<Reward>> CmdBuyHuntPack(int number);

// A potion at hand, when there is none left.
Price priceOfPotion(data::PotionType);
std::vector<Reward> CmdBuyPotion(data::PotionType);
}  // namespace GameLogic
