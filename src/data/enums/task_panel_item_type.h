/*
 * Numbers the items of the task panel; 2 is unused, so MAX, 16, exceeds the number of members
 * before it.
 */
#pragma once
#include "engine/fields/fields.h"

namespace data {
ENUM(TaskPanelItemType, None, BossChestDrop, AchievementTask = 3, IngameMessageTask, MissionCompleted,
     MissionsBigPrize, HighestFloorReached, FrenzyPotionTutorial, GameBonusDrop, BundleGameBonusDrop,
     PetAuraNotification, MonsterAction, PetFirstTimeOffer, LimitedTimeOffer, BossHuntMilestoneReward, MAX)
}  // namespace data
