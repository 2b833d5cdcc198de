#include "player/profile/shop.h"

#include <algorithm>
#include <ranges>

namespace GameLogic {
namespace {
template <class Of, class Wanted>
std::vector<Ref<Reward>> rewardsNewestFirst(std::list<Reward>& rewards, Of of, Wanted wanted) {
  std::vector<Ref<Reward>> found;
  for (auto& reward : rewards | std::views::reverse) {
    if (reward.*of == wanted) found.push_back(reward);
  }
  return found;
}
}  // namespace

std::vector<Ref<Reward>> Shop::GetUnclaimedRewardsFromSource(data::RewardSourceType source) {
  return rewardsNewestFirst(UnclaimedRewards, &Reward::RewardSource, source);
}
std::vector<Ref<Reward>> Shop::GetUnclaimedRewardsFromChestType(data::ChestType chest) {
  return rewardsNewestFirst(UnclaimedRewards, &Reward::ChestType, chest);
}
std::vector<Ref<Reward>> Shop::GetUnclaimedRewardsFromChestTypes(
    std::initializer_list<data::ChestType> chests) {
  std::vector<Ref<Reward>> found;
  for (auto& reward : UnclaimedRewards) {
    if (std::ranges::count(chests, reward.ChestType)) found.push_back(reward);
  }
  return found;
}
int Shop::getUnclaimedRewardCount(data::ChestType chest) const {
  return static_cast<int>(std::ranges::count(UnclaimedRewards, chest, &Reward::ChestType));
}
int64_t Shop::EarliestRefresh() const {
  return std::min({IVIState.BundleNextRefreshTimeStamp, IVIState.StoreNextRefreshTimeStamp,
                   IVIState.CounterRefreshTimeStamp});
}
}  // namespace GameLogic
