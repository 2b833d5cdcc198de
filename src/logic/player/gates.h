#pragma once
#include "logic/player/player.h"

// Queries about what the player has unlocked and can claim.
namespace GameLogic {
bool shopUnlocked(const Player&);
bool isHeroOrSkillPopupUnlocked(const Player&);
bool passiveProgressUnlocked(const Player&);  // whether monsters earn coins while nobody plays
bool doOfferStarterBundle(const Player&);

// Returns how many new ranks, skills and runestones the game has not shown to the player yet.
int GetUnclaimedLevelUpRewardCount(const Player&);
int GetUnclaimedBossRewardCount(const Player&);
int GetUnclaimedMilestoneRewardCount(const Player&);

// ---- Chests with tokens for the next prestige; the player gets none yet
// Returns the unclaimed chest with tokens for the next prestige; null if the player has none.
Ref<Reward> getFirstUnclaimedRetirementTriggerChest(Player&);
bool canRetire(const Player&);
double getTotalTokensFromRetirement(const Player&);  // the tokens in all chests for the next prestige
}  // namespace GameLogic
