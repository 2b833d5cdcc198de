#pragma once
#include "engine/fields/fields.h"

namespace data {
ENUM(RewardSourceType, None, Boss, Gacha, Prestige, Craft, Fomo, Inbox = 7, IVI, Mission, EvoMonster,
     EnhanceMonster, SummonMonster, PlayerLevel, Offerwall = 15, BossHunt, BossHuntMilestone, BossHuntVendor)
}  // namespace data
