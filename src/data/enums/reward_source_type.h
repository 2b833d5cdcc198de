#pragma once
#include "data/enums/growing.h"

namespace data {
GROWING_ENUM(RewardSourceType, None, Boss, Gacha, Prestige, Craft, Fomo, Inbox = 7, IVI, Mission, EvoMonster,
             EnhanceMonster, SummonMonster, PlayerLevel, Offerwall = 15, BossHunt, BossHuntMilestone,
             BossHuntVendor)
}  // namespace data
