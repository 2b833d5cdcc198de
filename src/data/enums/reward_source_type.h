#pragma once
#include "data/enums/growing.h"

namespace data {
// Saved as a number: add new members at the end.
GROWING_ENUM(RewardSourceType, None, Boss, Gacha, Prestige, Craft, Fomo, Inbox = 7, IVI, Mission, EvoMonster,
             EnhanceMonster, SummonMonster, PlayerLevel, Offerwall = 15, BossHunt, BossHuntMilestone,
             BossHuntVendor)

// Whether such a reward is won in a fight. It waits for the player in the story or in the hunt where he won
// it.
constexpr bool isWonInFight(RewardSourceType source) {
  using enum RewardSourceType;
  return source == Boss || source == BossHuntMilestone || source == IVI;
}
// Whether coins and energy of such a reward go to the story, even if the player is in a hunt. Rewards without
// a source are paid by the game itself, in the story or the hunt that the player is in.
constexpr bool isForStory(RewardSourceType source) {
  return source != RewardSourceType::None && !isWonInFight(source);
}
}  // namespace data
