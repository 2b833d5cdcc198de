#pragma once
#include <cstdint>

#include "data/enums/rewards.h"
#include "data/skills/upgrades.h"

// Curves for values, prices and difficulty, from the time before tables contained these. Their factors in
// config_meta.h are 0, so they return nothing useful: to use a curve again, set its factors first.
namespace data {
// The value of a floor, on which all other curves are based; the Inverse functions return the floor that has
// a value. Levels are converted to floors.
double ProgressValueCurveFloor(double floor);
double ProgressValueCurveLevel(int level);
double InverseProgressValueCurveFloor(double progressValue);
int InverseProgressValueCurveLevel(double progressValue);
double ProgressCostCurveFloor(double floor);
double ProgressCostCurveLevel(int level);

// The difficulty rises and falls along the way, so that an easier floor follows a hard one.
double ProgressDifficultyCurveFloor(double floor, double progressDifficultyExponent);
double BossLifeCurve(int floor, double progressDifficultyExponent, bool isWildBoss);
double BossDamagePerHitCurve(int floor, double progressDifficultyExponent, bool isWildBoss);
double MinionLifeCurve(int floor, double progressDifficultyExponent);
double MinionDamagePerHitCurve(int floor, double progressDifficultyExponent);
double GetBossDifficultyMultipler(int floor, int numberAscensions);  // the first bosses are easier

double ItemPowerCurve(ItemType, int level, int rank);
int InverseItemPowerCurve(ItemType, double power);
double ItemUpgradeCostCurve(ItemType, int level, int rank);
double ItemSellCurve(ItemType, int level, int rank);  // coins
double GetAugmentationPrice(const AugmentationData&);
double PlayerUpgradeCostCurve(int rank);
float PlayerUpgradePowerBonusModifier(int rank);
double RunestoneTokenGainCurve(int rarity);

// A prestige that goes back only a part of the way: how far the player must have come, and the floor on which
// he begins again. It is a multiple of 5.
int GetPartialRetirementMinFloor(int partialRetirements, int lastRetirementFloor);
int GetPartialRetirementStartingFloor(int currentFloor);
// Random, between 60 and 70 % of the floors that were reached.
int GetRetirementBoostTargetFloor(int numPastRetirements, int retirementFloor);

// Returns the factor for offline earnings if the player watches a video. It is larger if he was away for a
// short time.
double GetPassiveCoinMultiplier(double passiveMinionKillRatio);
}  // namespace data
