#pragma once
#include "logic/player/player.h"

// What is open to the player by now, besides the features that tutorials open.
namespace GameLogic {
bool shopUnlocked(const Player&);
bool isHeroOrSkillPopupUnlocked(const Player&);
bool passiveProgressUnlocked(const Player&);  // the city pays while he is away
bool doOfferStarterBundle(const Player&);

int GetUnclaimedLevelUpRewardCount(const Player&);  // ceremonies, skills and runestones to be shown
int GetUnclaimedBossRewardCount(const Player&);
int GetUnclaimedMilestoneRewardCount(const Player&);

// ---- the chest that waits for who may begin again
Ref<Reward> getFirstUnclaimedRetirementTriggerChest(Player&);  // the newest, or none
bool canRetire(const Player&);
double getTotalTokensFromRetirement(const Player&);  // in all of these chests
}  // namespace GameLogic
