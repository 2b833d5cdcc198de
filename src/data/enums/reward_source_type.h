#pragma once
#include "data/enums/growing.h"

namespace data {
// Where a reward comes from. The members are saved as numbers: add new ones at the end.
GROWING_ENUM(RewardSourceType, None, Boss, Gacha, Prestige, Craft, Fomo, Inbox = 7, IVI, Mission, EvoMonster,
             EnhanceMonster, SummonMonster, PlayerLevel, Offerwall = 15, BossHunt, BossHuntMilestone,
             BossHuntVendor)

// Whether a reward from this source can only be claimed where the player won it: in that hunt, or in the
// story.
constexpr bool isOnlyClaimedInSameCampaign(RewardSourceType source) {
  using enum RewardSourceType;
  return source == Boss || source == BossHuntMilestone || source == IVI;
}
// Whether coins and energy from this source always go to the player's story profile, even during a hunt.
constexpr bool isAlwaysPaidToStory(RewardSourceType source) {
  return source != RewardSourceType::None && !isOnlyClaimedInSameCampaign(source);
}
}  // namespace data
