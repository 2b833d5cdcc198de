#pragma once
#include "player/rewards/price.h"

namespace data {
enum class PotionType : int;
}

namespace GameLogic {
// Returns the price of one potion, in gems; 0 if this potion cannot be bought now.
Price priceOfPotion(data::PotionType);
void CmdBuyPotion(data::PotionType, const Price&);
}  // namespace GameLogic
