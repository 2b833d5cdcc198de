#include "data/balance/progression.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "core/numbers/double_utils.h"
#include "data/balance/config_meta.h"
#include "engine/system/random.h"

namespace App::ConfigMeta {
double ProgressValueCurveFloor(double district) {
  const double helper = 1 / (PROGRESS_VALUE_EXPONENT - 1);
  return std::pow(PROGRESS_VALUE_EXPONENT, district) * helper - helper;
}
double InverseProgressValueCurveFloor(double progressValue) {
  const double helper = 1 / (PROGRESS_VALUE_EXPONENT - 1);
  return std::log((helper + progressValue) / helper) / std::log(PROGRESS_VALUE_EXPONENT);
}
double ProgressCostCurveFloor(double district) {
  return DoubleUtils::OverflowCheckedMultiplication(ProgressValueCurveFloor(district),
                                                    std::pow(PROGRESS_COST_EXPONENT, district));
}
double ProgressDifficultyCurveFloor(double district, double progressDifficultyExponent) {
  constexpr double oscillation = 0.21, suppressor = 0.3, least = 0.8;
  return ProgressValueCurveFloor(district) * std::pow(progressDifficultyExponent, district) *
         (oscillation * std::sin(suppressor * district) + least);
}

namespace {
double levelToDistrict(double level) { return level / LEVEL_TO_FLOOR_MULTIPLIER; }
// Converts the number of a district into a level, for example of an item.
int districtToLevel(double district) {
  const double level = district * LEVEL_TO_FLOOR_MULTIPLIER;
  return std::isfinite(level) ? static_cast<int>(std::clamp<double>(level, INT32_MIN, INT32_MAX)) : 0;
}

double itemPower(ItemType type) {
  switch (type) {
    case ItemType::Weapon: return ITEM_DAMAGE_MULTIPLIER;
    case ItemType::Armor: return ITEM_HEALTH_MULTIPLIER;
    case ItemType::Cloak: return ITEM_SKILLDAMAGE_MULTIPLIER;
    default: return 1;
  }
}
}  // namespace

double ProgressValueCurveLevel(int level) { return ProgressValueCurveFloor(levelToDistrict(level)); }
double ProgressCostCurveLevel(int level) { return ProgressCostCurveFloor(levelToDistrict(level)); }
int InverseProgressValueCurveLevel(double progressValue) {
  return districtToLevel(InverseProgressValueCurveFloor(progressValue));
}

double BossLifeCurve(int district, double exponent, bool isWildBoss) {
  return std::floor(ProgressDifficultyCurveFloor(district, exponent) *
                    (isWildBoss ? WILD_BOSS_HEALTH_MULTIPLIER : BOSS_HEALTH_MULTIPLIER));
}
double BossDamagePerHitCurve(int district, double exponent, bool isWildBoss) {
  return std::floor(ProgressDifficultyCurveFloor(district, exponent) *
                    (isWildBoss ? WILD_BOSS_DAMAGE_MULTIPLIER : BOSS_DAMAGE_MULTIPLIER));
}
double MinionLifeCurve(int district, double exponent) {
  return std::floor(ProgressDifficultyCurveFloor(district, exponent) * MINION_HEALTH_MULTIPLIER);
}
double MinionDamagePerHitCurve(int district, double exponent) {
  return std::floor(ProgressDifficultyCurveFloor(district, exponent) * MINION_DAMAGE_MULTIPLIER);
}
double GetBossDifficultyMultipler(int district, int numberAscensions) {
  constexpr std::pair<int, double> firstBosses[] = {{2, 0.6},   {5, 0.4},  {8, 0.8}, {11, 1},
                                                    {14, 0.75}, {17, 0.7}, {20, 0.9}};
  const auto* found = std::ranges::find(firstBosses, district, &std::pair<int, double>::first);
  return numberAscensions < 1 && found != std::end(firstBosses) ? found->second : 1;
}

double ItemPowerCurve(ItemType type, int level, int rank) {
  return std::floor(ProgressValueCurveFloor(levelToDistrict(static_cast<double>(level) + rank)) *
                    itemPower(type));
}
int InverseItemPowerCurve(ItemType type, double power) {
  return districtToLevel(InverseProgressValueCurveFloor(power / itemPower(type)));
}
double ItemUpgradeCostCurve(ItemType type, int level, int rank) {
  constexpr std::array<double, 4> byType = {1, 0.8, 1, 1.2};
  const double cost = DoubleUtils::OverflowCheckedMultiplication(
      ProgressCostCurveFloor(levelToDistrict(static_cast<double>(level) + rank)), ITEM_BASECOST_MULTIPLIER);
  return std::floor(DoubleUtils::OverflowCheckedMultiplication(cost, byType.at(size_t(type))));
}
double ItemSellCurve(ItemType type, int level, int rank) {
  return std::floor(ItemUpgradeCostCurve(type, level, std::max(rank, 0)) * COIN_GAIN_CONTROLLER);
}
double GetAugmentationPrice(const AugmentationData& augmentation) {
  return std::max(std::floor(augmentation.m_price), 1.);
}
double PlayerUpgradeCostCurve(int rank) { return 25. * rank * rank; }
float PlayerUpgradePowerBonusModifier(int rank) {
  return rank == 0 ? 0 : std::pow(1.75f, static_cast<float>(rank)) * 0.125f;
}
double RunestoneTokenGainCurve(int rarity) { return 5 * rarity; }

int GetPartialRetirementMinFloor(int partialRetirements, int lastRetirementFloor) {
  constexpr int first = 100;
  return partialRetirements < 1 ? first : std::max(first, lastRetirementFloor);
}
int GetPartialRetirementStartingFloor(int currentFloor) {
  constexpr int step = 5;
  return static_cast<int>(std::floor(0.6f * static_cast<float>(currentFloor) / step)) * step;
}

int GetRetirementBoostTargetFloor(int numPastRetirements, int retirementFloor) {
  if (numPastRetirements < 1) return 10;
  // Returns a district: 60 to 70 % of `retirementFloor`, depending on `chance` (0 to 1). Rounds down to a
  // multiple of `step`, but returns at least 1.
  const auto target = [&](int step, float chance) {
    const int floor =
        static_cast<int>(std::floor(std::lerp(0.6f, 0.7f, chance) * static_cast<float>(retirementFloor)));
    return std::clamp(floor / step * step, 1, std::max(retirementFloor, 1));
  };
  const int step = target(3, 1) - target(3, 0) < 6 ? 1 : 3;
  return target(step, gameRandom().fraction());
}

double GetPassiveCoinMultiplier(double passiveMinionKillRatio) {
  return passiveMinionKillRatio < 0.5 ? 3 : 2;
}
}  // namespace App::ConfigMeta
