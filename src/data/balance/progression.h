#pragma once
#include <cstdint>

#include "data/enums/rewards.h"
#include "data/skills/upgrades.h"

// Old curves for values, prices and difficulty. Many depend on factors in config_meta.h that are 0 now.
namespace App::ConfigMeta {
using namespace data;

// Returns a factor for a district. Other curves, such as ItemPowerCurve(), multiply their values by this
// factor.
double ProgressValueCurveFloor(double district);
double ProgressValueCurveLevel(int level);
// Does the reverse of ProgressValueCurveFloor(): returns the district for a result of that function.
double InverseProgressValueCurveFloor(double progressValue);
int InverseProgressValueCurveLevel(double progressValue);
double ProgressCostCurveFloor(double district);
double ProgressCostCurveLevel(int level);

// Returns a district's difficulty, which rises in waves. Not used yet, like the four functions below.
double ProgressDifficultyCurveFloor(double district, double progressDifficultyExponent);
double BossLifeCurve(int district, double progressDifficultyExponent, bool isWildBoss);
double BossDamagePerHitCurve(int district, double progressDifficultyExponent, bool isWildBoss);
double MinionLifeCurve(int district, double progressDifficultyExponent);
double MinionDamagePerHitCurve(int district, double progressDifficultyExponent);
// Returns a factor for the boss's strength; below 1 for some early bosses before the first prestige. Only
// tests use it.
double GetBossDifficultyMultipler(int district, int numberAscensions);

double ItemPowerCurve(ItemType, int level, int rank);
int InverseItemPowerCurve(ItemType, double power);
double ItemUpgradeCostCurve(ItemType, int level, int rank);
double ItemSellCurve(ItemType, int level, int rank);  // coins for selling an item; nothing uses it yet
double GetAugmentationPrice(const AugmentationData&);
double PlayerUpgradeCostCurve(int rank);
float PlayerUpgradePowerBonusModifier(int rank);
double RunestoneTokenGainCurve(int rarity);

// Returns the first district that allows a partial prestige, which would lead back only part of the way. Not
// used yet.
int GetPartialRetirementMinFloor(int partialRetirements, int lastRetirementFloor);
// Returns the district to which a partial prestige would take the player back. Only tests use it.
int GetPartialRetirementStartingFloor(int currentFloor);
// Returns the district that the HUD should show at the end of the super frenzy after a prestige. Only tests
// use this function.
int GetRetirementBoostTargetFloor(int numPastRetirements, int retirementFloor);

// Returns the factor by which a video would multiply offline earnings. Nothing uses it yet.
double GetPassiveCoinMultiplier(double passiveMinionKillRatio);
}  // namespace App::ConfigMeta
