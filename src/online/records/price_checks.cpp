// What prices must hold, for every currency and potion that there is.
#include <algorithm>
#include <stdexcept>

#include "data/economy/costs.h"
#include "data/economy/missions.h"
#include "data/economy/offers.h"
#include "data/economy/rewards.h"
#include "data/economy/server_tables.h"
#include "engine/content/check.h"
#include "engine/content/resources.h"
#include "online/records/reward_parts.h"

namespace online {
namespace {
using data::CostData, data::FomoStoreData;

bool takesFromPurse(const CostData& price) {
  return std::ranges::any_of(rewardParts(),
                             [&](auto& part) { return part.inPrice && price.*part.inPrice != 0; });
}

bool givesAnything(const data::RewardsData& reward) {
  return !reward.m_monsterId.empty() || reward.m_monsterMaterialCount > 0 || !reward.m_petId.empty() ||
         reward.m_petMaterialCount > 0 || reward.m_currencySquadStatsEnemyCount > 0 ||
         reward.m_common_buff_count + reward.m_epic_buff_count > 0 ||
         std::ranges::any_of(rewardParts(),
                             [&](auto& part) { return part.inTable && reward.*part.inTable > 0; });
}

// Else whoever has paid for it, or done it, is refused by the server, or gets nothing.
void expectReward(const data::RewardsDatabase& rewards, const std::string& row, const data::RewardId& id) {
  if (id.empty()) throw std::runtime_error(row + ": m_rewardId is missing");
  const auto* reward = rewards.GetDefinitionByStringId(id);
  if (reward && !givesAnything(*reward)) throw std::runtime_error(row + ": " + id + " gives nothing");
}

// What costs only materials, or nothing, would lie on the shelf as if it were sold out.
void allGoodsHaveAPrice(Resources& content) {
  const data::CostDatabase prices(content.table<CostData>(CostData::table));
  const data::RewardsDatabase rewards(content.table<data::RewardsData>(data::RewardsData::table));
  for (auto& window : content.table<FomoStoreData>(FomoStoreData::table)) {
    for (auto& good : window.m_storeItems) {
      expectReward(rewards, window.m_id, good.m_rewardId);
      const CostData* price = prices.GetDefinitionByStringId(good.m_costId);
      if (price && !takesFromPurse(*price))
        throw std::runtime_error(window.m_id + ": nobody can pay " + good.m_costId + " for " +
                                 good.m_rewardId);
    }
  }
}

// Of the game's own prices: whoever sends another one may want it free for a weekend.
void nothingIsFree(Resources& content) {
  if (&content != &resources()) return;
  for (auto& price : content.table<CostData>(CostData::table)) {
    if (!takesFromPurse(price) && price.m_evoMaterialMonster + price.m_evoMaterialPet == 0)
      throw std::runtime_error(price.m_id + " costs nothing");
  }
}

template <class Row>
void allRewardsAreNamed(Resources& content) {
  const data::RewardsDatabase rewards(content.table<data::RewardsData>(data::RewardsData::table));
  for (auto& row : content.table<Row>(Row::table)) {
    if constexpr (requires { row.m_missions; }) {
      for (auto& mission : row.m_missions)
        expectReward(rewards, row.m_id + "/" + mission.m_missionId, mission.m_rewardId);
    } else {
      expectReward(rewards, row.m_id, row.m_rewardId);
    }
  }
}
template <class... Rows>
bool nameTheirRewards() {
  return (expectTogether(Rows::table, allRewardsAreNamed<Rows>) && ...);
}
const bool asked = expectTogether(FomoStoreData::table, allGoodsHaveAPrice) &&
                   expectTogether(CostData::table, nothingIsFree) &&
                   nameTheirRewards<data::LocalOfferData, data::LimitedTimeOfferData, data::OneOffRewardData,
                                    data::MissionSetsData>();
}  // namespace
}  // namespace online
