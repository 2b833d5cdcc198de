#pragma once
#include "data/enums/growing.h"

namespace data {
// Saved as a number: new members go to the end.
GROWING_ENUM(RewardSourceType, None, Boss, Gacha, Prestige, Craft, Fomo, Inbox = 7, IVI, Mission, EvoMonster,
             EnhanceMonster, SummonMonster, PlayerLevel, Offerwall = 15, BossHunt, BossHuntMilestone,
             BossHuntVendor)

// What the fight brings waits in the run where it was won.
constexpr bool isWonInFight(RewardSourceType source) {
  using enum RewardSourceType;
  return source == Boss || source == BossHuntMilestone || source == IVI;
}
// The coins and energy of everything else are the story's, whatever is played when they come. What has no
// source the game pays itself, where the player is.
constexpr bool isForStory(RewardSourceType source) {
  return source != RewardSourceType::None && !isWonInFight(source);
}
}  // namespace data
