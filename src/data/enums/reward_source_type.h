#pragma once
#include "data/enums/growing.h"

namespace data {
// Where a reward comes from. Add new members at the end: they are saved as numbers.
GROWING_ENUM(RewardSourceType, None, Boss, Gacha, Prestige, Craft, Fomo, Inbox = 7, IVI, Mission, EvoMonster,
             EnhanceMonster, SummonMonster, PlayerLevel, Offerwall = 15, BossHunt, BossHuntMilestone,
             BossHuntVendor)

// Whether the reward can only be claimed in the story or hunt where it was won.
constexpr bool isWonInFight(RewardSourceType source) {
  using enum RewardSourceType;
  return source == Boss || source == BossHuntMilestone || source == IVI;
}
// Whether the reward's coins and energy go to the story profile even during a hunt.
constexpr bool isAlwaysPaidToStory(RewardSourceType source) {
  return source != RewardSourceType::None && !isWonInFight(source);
}
}  // namespace data
