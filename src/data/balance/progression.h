#pragma once
#include <cstdint>

#include "data/enums/rewards.h"
#include "data/skills/upgrades.h"

// How worth, price and difficulty grew with the floors before tables said so. Their factors are 0: whoever
// wants to use a curve again begins with these.
namespace data {
// The worth of a floor, on which all other curves stand, and the floor of a worth. Levels count by floors.
double ProgressValueCurveFloor(double floor);
double ProgressValueCurveLevel(int level);
double InverseProgressValueCurveFloor(double progressValue);
int InverseProgressValueCurveLevel(double progressValue);
double ProgressCostCurveFloor(double floor);
double ProgressCostCurveLevel(int level);

// It goes up and down on its way, so that after a hard floor there is an easier one.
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

// Beginning anew at a part of the floors that were reached, in steps of five.
int GetPartialRetirementMinFloor(int partialRetirements, int lastRetirementFloor);
int GetPartialRetirementStartingFloor(int currentFloor);
int GetRetirementBoostTargetFloor(int numPastRetirements, int retirementFloor);  // by chance within a range

// For watching a video on returning: who has missed less gets more.
double GetPassiveCoinMultiplier(double passiveMinionKillRatio);
}  // namespace data
