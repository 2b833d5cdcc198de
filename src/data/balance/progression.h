#pragma once
#include <cstdint>

#include "data/enums/rewards.h"
#include "data/skills/upgrades.h"

// Curves for prices, items and difficulty. Many always return 0, because their factors are 0 now.
namespace data {
// Returns the value from which difficulty and prices in a district are computed.
double ProgressValueCurveFloor(double floor);
double ProgressValueCurveLevel(int level);
// Returns the district for a result of ProgressValueCurveFloor().
double InverseProgressValueCurveFloor(double progressValue);
int InverseProgressValueCurveLevel(double progressValue);
double ProgressCostCurveFloor(double floor);
double ProgressCostCurveLevel(int level);

// Returns the difficulty of the district `floor`. The game does not use it yet.
double ProgressDifficultyCurveFloor(double floor, double progressDifficultyExponent);
double BossLifeCurve(int floor, double progressDifficultyExponent, bool isWildBoss);
double BossDamagePerHitCurve(int floor, double progressDifficultyExponent, bool isWildBoss);
double MinionLifeCurve(int floor, double progressDifficultyExponent);
double MinionDamagePerHitCurve(int floor, double progressDifficultyExponent);
// Returns a factor for the strength of a boss. Only tests use it.
double GetBossDifficultyMultipler(int floor, int numberAscensions);

double ItemPowerCurve(ItemType, int level, int rank);
int InverseItemPowerCurve(ItemType, double power);
double ItemUpgradeCostCurve(ItemType, int level, int rank);
double ItemSellCurve(ItemType, int level, int rank);  // coins for selling an item; nothing uses it yet
double GetAugmentationPrice(const AugmentationData&);
double PlayerUpgradeCostCurve(int rank);
float PlayerUpgradePowerBonusModifier(int rank);
double RunestoneTokenGainCurve(int rarity);

// Returns the first district for a prestige that leads back only part of the way; not used yet.
int GetPartialRetirementMinFloor(int partialRetirements, int lastRetirementFloor);
// Returns the district to which a partial prestige leads back. Only tests use it.
int GetPartialRetirementStartingFloor(int currentFloor);
// Returns the district to which a super frenzy after a prestige leads. Only tests use it.
int GetRetirementBoostTargetFloor(int numPastRetirements, int retirementFloor);

// Returns how much a video would multiply offline earnings. Nothing uses it yet.
double GetPassiveCoinMultiplier(double passiveMinionKillRatio);
}  // namespace data
