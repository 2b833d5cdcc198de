#pragma once
#include <cstdint>

#include "data/enums/rewards.h"
#include "data/skills/upgrades.h"

// Old curves for values, prices and difficulty. Many depend on factors in config_meta.h that are 0 now.
namespace data {
// Returns a number that grows with the floor. Difficulty, prices and items are computed from it.
double ProgressValueCurveFloor(double floor);
double ProgressValueCurveLevel(int level);
// Returns the floor for a result of ProgressValueCurveFloor(). Nothing in the game uses it yet.
double InverseProgressValueCurveFloor(double progressValue);
int InverseProgressValueCurveLevel(double progressValue);
double ProgressCostCurveFloor(double floor);
double ProgressCostCurveLevel(int level);

// Returns a floor's difficulty, which rises in waves. This and the four functions below are not used yet.
double ProgressDifficultyCurveFloor(double floor, double progressDifficultyExponent);
double BossLifeCurve(int floor, double progressDifficultyExponent, bool isWildBoss);
double BossDamagePerHitCurve(int floor, double progressDifficultyExponent, bool isWildBoss);
double MinionLifeCurve(int floor, double progressDifficultyExponent);
double MinionDamagePerHitCurve(int floor, double progressDifficultyExponent);
// Returns a factor for the boss's strength; below 1 for some early bosses. Only tests use it.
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
// Returns the floor after a partial prestige: about 60 % of the current one. Only tests use it.
int GetPartialRetirementStartingFloor(int currentFloor);
// Returns a random floor between 60 and 70 % of `retirementFloor`; 10 if the player has never prestiged. Only
// tests use it.
int GetRetirementBoostTargetFloor(int numPastRetirements, int retirementFloor);

// Returns the factor for offline earnings after a video; larger after a short absence. Nothing uses it yet.
double GetPassiveCoinMultiplier(double passiveMinionKillRatio);
}  // namespace data
