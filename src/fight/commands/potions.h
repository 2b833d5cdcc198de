#pragma once
#include <vector>

#include "player/rewards/price.h"
#include "player/rewards/reward.h"

namespace data {
enum class PotionType : int;
}

namespace GameLogic {
// Returns the price of one potion, in gems; 0 if this potion cannot be bought now.
Price priceOfPotion(data::PotionType);
std::vector<Reward> CmdBuyPotion(data::PotionType);
}  // namespace GameLogic
