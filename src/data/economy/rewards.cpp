#include "data/economy/rewards.h"

namespace data {
const OneOffRewardData* OneOffRewardDatabase::OneOffRewardFromDistrict(int district) const {
  int place = 0;
  const OneOffRewardData* there = nullptr;  // if a district has several presents, the last one counts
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
