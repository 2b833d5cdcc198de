#pragma once
#include <cstdint>

#include "data/enums/rewards.h"
#include "data/skills/upgrades.h"

// Curves for values, prices and difficulty, from the time before tables contained these. Many need factors in
// config_meta.h that are 0 now.
namespace data {
// Returns the progress value of a floor, a number that grows with the floor. The curves for difficulty,
// prices and items are computed from it.
double ProgressValueCurveFloor(double floor);
double ProgressValueCurveLevel(int level);
// Returns the number of the district for which ProgressValueCurveFloor() returns `progressValue`. Nothing in
// the game uses it yet.
double InverseProgressValueCurveFloor(double progressValue);
int InverseProgressValueCurveLevel(double progressValue);
double ProgressCostCurveFloor(double floor);
double ProgressCostCurveLevel(int level);

// Returns how difficult a floor is. This rises in waves, so that easier floors follow hard ones. The game
// does not use this function and the next four yet.
double ProgressDifficultyCurveFloor(double floor, double progressDifficultyExponent);
double BossLifeCurve(int floor, double progressDifficultyExponent, bool isWildBoss);
double BossDamagePerHitCurve(int floor, double progressDifficultyExponent, bool isWildBoss);
double MinionLifeCurve(int floor, double progressDifficultyExponent);
double MinionDamagePerHitCurve(int floor, double progressDifficultyExponent);
// Returns a factor for the strength of the boss on this floor: below 1 for some early bosses before the first
// prestige, otherwise 1. Only tests use it.
double GetBossDifficultyMultipler(int floor, int numberAscensions);

double ItemPowerCurve(ItemType, int level, int rank);
int InverseItemPowerCurve(ItemType, double power);
double ItemUpgradeCostCurve(ItemType, int level, int rank);
double ItemSellCurve(ItemType, int level, int rank);  // coins for selling an item; nothing uses it yet
double GetAugmentationPrice(const AugmentationData&);
double PlayerUpgradeCostCurve(int rank);
float PlayerUpgradePowerBonusModifier(int rank);
double RunestoneTokenGainCurve(int rarity);

// A partial prestige would take the player back only a part of the way. Returns the floor that he must have
// reached for it. Nothing uses it yet.
int GetPartialRetirementMinFloor(int partialRetirements, int lastRetirementFloor);
// Returns the floor on which the player begins again after a partial prestige: 60 % of the current one,
// rounded down to a multiple of 5. Only tests use it.
int GetPartialRetirementStartingFloor(int currentFloor);
// Returns a random floor between 60 and 70 % of `retirementFloor`; 10 if the player has never prestiged. Only
// tests use it.
int GetRetirementBoostTargetFloor(int numPastRetirements, int retirementFloor);

// Returns the factor for offline earnings if the player watches a video. It is larger if he was away for a
// short time. Nothing uses it yet.
double GetPassiveCoinMultiplier(double passiveMinionKillRatio);
}  // namespace data
