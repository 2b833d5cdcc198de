#pragma once
#include "logic/player/player.h"

// Queries about what the player has unlocked and can claim. FeatureLocker has the features that lessons
// unlock.
namespace GameLogic {
bool shopUnlocked(const Player&);
bool isHeroOrSkillPopupUnlocked(const Player&);
bool passiveProgressUnlocked(const Player&);  // whether monsters earn coins while nobody plays
bool doOfferStarterBundle(const Player&);

// Despite its name, returns how many new ranks, skills and runestones the game has not shown the player yet.
int GetUnclaimedLevelUpRewardCount(const Player&);
int GetUnclaimedBossRewardCount(const Player&);
int GetUnclaimedMilestoneRewardCount(const Player&);

// Returns the newest unclaimed chest with tokens for the next prestige; null if there is none. Only
// developers can get such chests yet.
Ref<Reward> getFirstUnclaimedRetirementTriggerChest(Player&);
// Whether the player has an unclaimed `RetirementTrigger` chest.
bool canRetire(const Player&);
double getTotalTokensFromRetirement(const Player&);  // the tokens in all unclaimed RetirementTrigger chests
}  // namespace GameLogic
