// Rules for prices and rewards, which the content check tests.
#include <algorithm>
#include <limits>
#include <stdexcept>

#include "data/characters/monsters.h"
#include "data/characters/pets.h"
#include "data/economy/costs.h"
#include "data/economy/prestige.h"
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

// Throws if a reward in the tables is empty. Only the reward of the first prestige milestone may be empty.
void checkRewardsAreNotEmpty(Resources& content) {
  const auto milestones =
      content.table<data::PrestigeDistrictMilestoneData>(data::PrestigeDistrictMilestoneData::table);
  for (auto& reward : content.table<data::RewardsData>(data::RewardsData::table)) {
    // Before the second milestone, a prestige brings no tokens, so the reward of the first milestone may be
    // empty.
    const bool isTooEarly = !milestones.empty() && milestones[0].m_rewardId == reward.m_id;
    if (!isTooEarly && !givesAnything(reward)) throw std::runtime_error(reward.m_id + " gives nothing");
  }
}

// Throws if a prestige can bring more tokens than a reward can hold: the player would get fewer than the game
// promises, or none at all.
void checkPrestigeRewardsAreNotTooHigh(Resources& content) {
  using data::PrestigeDistrictMilestoneData, data::PrestigeMissionMilestoneData, data::RewardsData;
  RemoteRewardData highest{.CurrencyPrestige = std::numeric_limits<int>::max()};
  highest.sanitise();
  float factor = 1;
  for (auto& missions : content.table<PrestigeMissionMilestoneData>(PrestigeMissionMilestoneData::table))
    factor = std::max(factor, missions.m_prestigeRewardMultiplier);
  const data::RewardsDatabase rewards(content.table<RewardsData>(RewardsData::table));
  for (auto& district : content.table<PrestigeDistrictMilestoneData>(PrestigeDistrictMilestoneData::table)) {
    const auto* reward = rewards.GetDefinitionByStringId(district.m_rewardId);
    if (reward && double(reward->m_currencyPrestige) * factor > highest.CurrencyPrestige)
      throw std::runtime_error(reward->m_id +
                               ": m_currencyPrestige=" + std::to_string(reward->m_currencyPrestige) +
                               " must be at most " + std::to_string(int(highest.CurrencyPrestige / factor)) +
                               ", because completed missions can multiply it by " + numberText(factor));
  }
}

// Throws if an item in the shop costs nothing, or only materials: the shop would show it as sold out.
void checkGoodsHaveAPrice(Resources& content) {
  const data::CostDatabase prices(content.table<CostData>(CostData::table));
  for (auto& window : content.table<FomoStoreData>(FomoStoreData::table)) {
    for (auto& good : window.m_storeItems) {
      const CostData* price = prices.GetDefinitionByStringId(good.m_costId);
      if (price && !takesFromPurse(*price))
        throw std::runtime_error(window.m_id + ": the price " + good.m_costId + " of " + good.m_rewardId +
                                 " has no currency or potion, and the shop takes nothing else");
    }
  }
}

// Throws a warning if something costs nothing. This is no error, because a summon may be free for a weekend.
void checkPricesAreNotFree(Resources& content) {
  for (auto& price : content.table<CostData>(CostData::table)) {
    // A price that names a material, but no number, is for a step of evolution that an earlier step has paid
    // for.
    if (!takesFromPurse(price) && price.m_evoMaterial == data::EvoMaterialType::None)
      throw ContentWarning(price.m_id + " costs nothing");
  }
}

// Throws if a level or step of evolution has no price. The first one may lack a price: a monster's first
// level, for example, is free.
template <class Step>
void checkStepsHaveAPrice(Resources& content) {
  const auto steps = content.table<Step>(Step::table);
  for (size_t i = 1; i < steps.size(); ++i) {
    if (steps[i].m_costId.empty()) throw std::runtime_error(steps[i].m_id + ": m_costId is missing");
  }
}
template <class... Steps>
bool registerPriceRules() {
  return (registerTableRule(Steps::table, checkStepsHaveAPrice<Steps>) && ...);
}

const bool registeredAtStart =
    registerTableRule(FomoStoreData::table, checkGoodsHaveAPrice) &&
    registerTableRule(CostData::table, checkPricesAreNotFree) &&
    registerTableRule(data::RewardsData::table, checkRewardsAreNotEmpty) &&
    registerTableRule(data::RewardsData::table, checkPrestigeRewardsAreNotTooHigh) &&
    registerPriceRules<data::MonsterLevelData, data::MonsterEvoData, data::PetEvoData>();
}  // namespace
}  // namespace online
