#include "logic/player/shop.h"

#include <algorithm>

namespace GameLogic {
int Shop::GetUnclaimedRewardCount(data::ChestType chest) const {
  return static_cast<int>(std::ranges::count(UnclaimedRewards, chest, &Reward::ChestType));
}
}  // namespace GameLogic
