#include "player/profile/gates.h"

#include <algorithm>
#include <cmath>

#include "data/balance/config_meta.h"
#include "data/config/app.h"
#include "data/enums/chest_type.h"
#include "data/enums/resource_type.h"
#include "data/enums/reward_source_type.h"

namespace GameLogic {
using namespace App::ConfigMeta;
using App::ConfigApp::CHEAT_SKIP_TUTORIALS;

bool shopUnlocked(const Player& player) {
  const Progress& progress = player.progress;
  if (CHEAT_SKIP_TUTORIALS) return true;
  if (!progress.hasCompletedTutorial("TUT004A")) return false;
  return progress.hasRetired() || progress.getCurrentFloor() >= VENDOR_AND_SHOP_UNLOCK_FLOOR;
}

bool isHeroOrSkillPopupUnlocked(const Player& player) {
  return CHEAT_SKIP_TUTORIALS || player.progress.Rank > 1 || GetUnclaimedLevelUpRewardCount(player) > 0;
}

bool passiveProgressUnlocked(const Player& player) { return player.progress.getHighestFloorReached() > 2; }

bool doOfferStarterBundle(const Player& player) {
  return STARTER_BUNDLE_SELLING_ENABLED && !player.shop.HasPurchasedStarterBundle &&
         !player.shop.HasOpenedStarterBundleOfferFromTaskPanel && player.progress.hasRetired() &&
         player.progress.getCurrentFloor() >= STARTER_BUNDLE_TASKPANEL_OFFER_FLOOR;
}

int GetUnclaimedLevelUpRewardCount(const Player& player) {
  const Progress& progress = player.progress;
  return progress.NumPendingRankUpCeremonies +
         static_cast<int>(progress.PendingSkillUnlocks.size() +
                          progress.PendingRankUpRunestoneUnlocks.size());
}
int GetUnclaimedBossRewardCount(const Player& player) {
  return static_cast<int>(std::ranges::count_if(player.shop.UnclaimedRewards, [](const Reward& reward) {
    return reward.RewardSource == data::RewardSourceType::Boss && reward.ChestType == data::ChestType::Boss;
  }));
}
int GetUnclaimedMilestoneRewardCount(const Player& player) {
  return player.shop.getUnclaimedRewardCount(data::ChestType::Milestone) +
         player.shop.getUnclaimedRewardCount(data::ChestType::MilestoneBuff);
}

Ref<Reward> getFirstUnclaimedRetirementTriggerChest(Player& player) {
  const auto chests = player.shop.GetUnclaimedRewardsFromChestType(data::ChestType::RetirementTrigger);
  return chests.empty() ? nullptr : chests.front();
}
bool canRetire(const Player& player) {
  return player.shop.getUnclaimedRewardCount(data::ChestType::RetirementTrigger) > 0;
}
double getTotalTokensFromRetirement(const Player& player) {
  double tokens = 0;
  for (const Reward& reward : player.shop.UnclaimedRewards) {
    if (reward.ChestType == data::ChestType::RetirementTrigger)
      tokens += reward.total(data::ResourceType::PrestigeCurrency);
  }
  return std::floor(tokens);
}
}  // namespace GameLogic
