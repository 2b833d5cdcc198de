// What prices and rewards must hold, for every currency and potion that there is.
#include <algorithm>
#include <stdexcept>

#include "data/economy/costs.h"
#include "data/economy/rewards.h"
#include "data/economy/server_tables.h"
#include "engine/content/check.h"
#include "engine/content/resources.h"
#include "online/records/reward_parts.h"

namespace online {
namespace {
using data::CostData, data::FomoStoreData, data::RewardsData;

bool takesFromPurse(const CostData& price) {
  return std::ranges::any_of(rewardParts(),
                             [&](auto& part) { return part.inPrice && price.*part.inPrice != 0; });
}

void nobodyIsPaidForBuying(Resources& content) {
  for (auto& price : content.table<CostData>(CostData::table)) {
    int least = std::min(price.m_evoMaterialMonster, price.m_evoMaterialPet);
    for (auto& part : rewardParts())
      if (part.inPrice) least = std::min(least, price.*part.inPrice);
    if (least < 0) throw std::runtime_error(price.m_id + " costs less than nothing");
  }
}

void nobodyLosesByAReward(Resources& content) {
  for (auto& reward : content.table<RewardsData>(RewardsData::table)) {
    int least = std::min(
        {reward.m_currencySquadStatsEnemyCount, reward.m_monsterMaterialCount, reward.m_petMaterialCount});
    for (auto& part : rewardParts())
      if (part.inTable) least = std::min(least, reward.*part.inTable);
    if (least < 0) throw std::runtime_error(reward.m_id + " gives less than nothing");
  }
}

// What costs only materials, or nothing, would lie on the shelf as if it were sold out.
void allGoodsHaveAPrice(Resources& content) {
  const data::CostDatabase prices(content.table<CostData>(CostData::table));
  for (auto& window : content.table<FomoStoreData>(FomoStoreData::table)) {
    for (auto& good : window.m_storeItems) {
      const CostData* price = prices.GetDefinitionByStringId(good.m_costId);
      if (price && !takesFromPurse(*price))
        throw std::runtime_error(window.m_id + ": nobody can pay " + good.m_costId + " for " +
                                 good.m_rewardId);
    }
  }
}
const bool asked = expectTogether(CostData::table, nobodyIsPaidForBuying) &&
                   expectTogether(RewardsData::table, nobodyLosesByAReward) &&
                   expectTogether(FomoStoreData::table, allGoodsHaveAPrice);
}  // namespace
}  // namespace online
