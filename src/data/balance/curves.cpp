#include "data/balance/curves.h"

#include <algorithm>
#include <cmath>

#include "data/balance/config_meta.h"
#include "data/balance/shops.h"

namespace data {
using namespace App::ConfigMeta;

double MinionCoinDropCurve(const DistrictSoftCurrencyDatabase& coins, int floor) {
  return coins.GetStatIncrease(DistrictSoftCurrencyData::IncreaseType::Enemy, floor);
}
double MultikillCoinGainCurve(const DistrictSoftCurrencyDatabase& coins, int killCount, int floor) {
  return MinionCoinDropCurve(coins, floor) * killCount;
}

double BossCoinDropCurve(int floor, bool bossTrainActive) {
  const double progress = (std::pow(PROGRESS_VALUE_EXPONENT, floor) - 1) / (PROGRESS_VALUE_EXPONENT - 1);
  return std::floor(progress *
                    (bossTrainActive ? BOSS_COINDROP_MULTIPLIER_BOSSTRAIN : BOSS_COINDROP_MULTIPLIER));
}

double RetirementTokenReward(int floor) {
  if (floor < 20) return 2;
  const double tokens = RETIREMENT_REWARD_BASE + RETIREMENT_REWARD_INCREMENT * (floor - RETIREMENT_MIN_FLOOR);
  return std::max(1.0, std::floor(std::max(tokens, RETIREMENT_REWARD_BASE)));
}

std::optional<int> GetNextGuaranteedFrenzyPotionDropFloor(const NextBossFloor& nextBossFloor, int floor) {
  if (floor <= RETIREMENT_MIN_FLOOR) return RETIREMENT_MIN_FLOOR;
  auto drop = nextBossFloor(FRENZY_BONUS_POTION_FIRST_FLOOR);
  while (drop && *drop < floor) drop = nextBossFloor(*drop + FRENZY_BONUS_POTION_EVERY_X_FLOOR);
  return drop;
}
bool BossShouldDropFrenzyPotionAtFloor(const NextBossFloor& nextBossFloor, int floor) {
  return GetNextGuaranteedFrenzyPotionDropFloor(nextBossFloor, floor) == floor;
}

namespace {
double worthOfUpgrades(double upgrades, const UpgradeCost& cost) {
  return std::floor(std::max(cost(upgrades), COIN_BUNDLE_MINIMUM_BASE_VALUE * upgrades));
}

// 1234 is 1200, and of halves the even one is taken: 1250 is 1200 too.
double toTwoDigits(double number) {
  if (number == 0) return 0;
  const double digits = std::pow(10, std::floor(std::log10(std::abs(number))) - 1);
  return std::nearbyint(number / digits) * digits;
}
}  // namespace

double CoinBundleSize(const ShopEntry& bundle, const UpgradeCost& cost) {
  return bundle.m_isFixedSize ? bundle.m_size : worthOfUpgrades(bundle.m_size, cost);
}
double HighestFloorCoins(const UpgradeCost& cost) {
  return worthOfUpgrades(HIGHEST_FLOOR_COINS_MULTIPLIER, cost);
}

double TokenBundleSize(const ShopEntry& bundle, double highestTokenGain) {
  return toTwoDigits(std::max(bundle.m_size * highestTokenGain, bundle.m_minimum));
}

double ItemRerollDiamondCostCurve(int rarity, int rerollCounter) {
  const int known = std::clamp(rarity, 0, ITEM_HIGHEST_RARITY);
  return REROLL_PRICE_BASE_PER_RARITY[known] + REROLL_PRICE_INCREMENT_PER_RARITY[known] * rerollCounter;
}
double SkillUpgradeDustCost(int rank) { return 5 * rank + 15; }
float SkillUpgradeDamageBonus(int rank) { return std::max((rank - 1) * 0.5f, 0.f); }
int ItemEvolveCurve(int evolveRank) { return 2 * evolveRank - 2; }

bool IsSpecialBossChest(ChestType chest) { return std::ranges::count(BOSS_CHESTS_SPECIAL, chest); }
bool IsEventBossChest(ChestType chest) { return std::ranges::count(BOSS_CHESTS_EVENT, chest); }
}  // namespace data
