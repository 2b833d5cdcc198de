#pragma once
#include "player/profile/player.h"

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

// Returns the newest unclaimed `RetirementTrigger` chest; null if there is none. Only developers can get one
// yet.
Ref<Reward> getFirstUnclaimedRetirementTriggerChest(Player&);
// Whether the player has an unclaimed `RetirementTrigger` chest. Despite the name, a prestige needs no such
// chest.
bool canRetire(const Player&);
// Returns the number of prestige tokens in all unclaimed chests of the type `RetirementTrigger`.
// Nothing uses this yet.
double getTotalTokensFromRetirement(const Player&);
}  // namespace GameLogic
