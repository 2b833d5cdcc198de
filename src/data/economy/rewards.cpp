#include "data/economy/rewards.h"

#include <algorithm>
#include <stdexcept>

#include "engine/content/check.h"
#include "engine/content/resources.h"

namespace data {
namespace {
void nobodyLosesByAReward(Resources& content) {
  for (auto& reward : content.table<RewardsData>(RewardsData::table)) {
    if (std::min({reward.m_currencyPremium, reward.m_currencySquadStats,
                  reward.m_currencySquadStatsEnemyCount, reward.m_currencySquadPerks,
                  reward.m_currencyPrestige, reward.m_potionFrenzy, reward.m_potionRevive, reward.m_potionXp,
                  reward.m_playerXp, reward.m_monsterMaterialCount, reward.m_petMaterialCount}) < 0)
      throw std::runtime_error(reward.m_id + " gives less than nothing");
  }
}
const bool asked = expectTogether(RewardsData::table, nobodyLosesByAReward);
}  // namespace

const OneOffRewardData* OneOffRewardDatabase::OneOffRewardFromDistrict(int district) const {
  int place = 0;
  const OneOffRewardData* there = nullptr;  // of two in one place the later one lies on top
  for (auto& reward : *this) {
    place += reward.m_numDistricts;
    if (place == district) there = &reward;
  }
  return there;
}

int OneOffRewardDatabase::IndexFromOneOffReward(const OneOffRewardData& reward) const {
  for (int i = 0; i < Count(); ++i) {
    if (&Definitions()[i] == &reward) return i;
  }
  return -1;
}
}  // namespace data
