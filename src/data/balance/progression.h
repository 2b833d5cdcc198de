#pragma once
#include <cstdint>

#include "data/enums/rewards.h"
#include "data/skills/upgrades.h"

// Curves for values, prices and difficulty, from the time before tables contained these. Those with factors
// in config_meta.h return nothing useful, because the factors are 0: to use such a curve again, set its
// factors first.
namespace data {
// Returns the value of a floor. The curves for difficulty, prices and items are based on it.
double ProgressValueCurveFloor(double floor);
double ProgressValueCurveLevel(int level);
// Returns the floor that has this value.
double InverseProgressValueCurveFloor(double progressValue);
int InverseProgressValueCurveLevel(double progressValue);
double ProgressCostCurveFloor(double floor);
double ProgressCostCurveLevel(int level);

// Returns how difficult a floor is. This rises in waves, so that easier floors follow hard ones.
double ProgressDifficultyCurveFloor(double floor, double progressDifficultyExponent);
double BossLifeCurve(int floor, double progressDifficultyExponent, bool isWildBoss);
double BossDamagePerHitCurve(int floor, double progressDifficultyExponent, bool isWildBoss);
double MinionLifeCurve(int floor, double progressDifficultyExponent);
double MinionDamagePerHitCurve(int floor, double progressDifficultyExponent);
// Returns 1, but less for some early bosses before the first prestige.
double GetBossDifficultyMultipler(int floor, int numberAscensions);

double ItemPowerCurve(ItemType, int level, int rank);
int InverseItemPowerCurve(ItemType, double power);
double ItemUpgradeCostCurve(ItemType, int level, int rank);
double ItemSellCurve(ItemType, int level, int rank);  // coins that the player gets for the item
double GetAugmentationPrice(const AugmentationData&);
double PlayerUpgradeCostCurve(int rank);
float PlayerUpgradePowerBonusModifier(int rank);
double RunestoneTokenGainCurve(int rarity);

// Returns the floor that a player must have reached for a partial prestige, which goes back only a part of
// the way.
int GetPartialRetirementMinFloor(int partialRetirements, int lastRetirementFloor);
// Returns the floor on which the player begins again after a partial prestige: 60 % of the current one,
// rounded down to a multiple of 5.
int GetPartialRetirementStartingFloor(int currentFloor);
// Returns a random floor between 60 and 70 % of `retirementFloor`; 10 if the player has never prestiged.
int GetRetirementBoostTargetFloor(int numPastRetirements, int retirementFloor);

// Returns the factor for offline earnings if the player watches a video. It is larger if he was away for a
// short time.
double GetPassiveCoinMultiplier(double passiveMinionKillRatio);
}  // namespace data
