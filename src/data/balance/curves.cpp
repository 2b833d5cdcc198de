#include "data/balance/curves.h"

#include <algorithm>
#include <cmath>

#include "core/numbers/double_utils.h"
#include "data/balance/config_meta.h"
#include "data/balance/progression.h"
#include "data/balance/shops.h"

namespace App::ConfigMeta {
double MinionCoinDropCurve(const DistrictSoftCurrencyDatabase& coins, int floor) {
  return coins.GetStatIncrease(DistrictSoftCurrencyData::IncreaseType::Enemy, floor);
}
double MultikillCoinGainCurve(const DistrictSoftCurrencyDatabase& coins, int killCount, int floor) {
  return MinionCoinDropCurve(coins, floor) * killCount;
}

double doubledCoinsWithBonus(double coinsOfOne, int count, double bonusFactor) {
  return std::floor(DoubleUtils::clampToFinite(coinsOfOne * count * 2 * bonusFactor));
}

double BossCoinDropCurve(int floor, bool bossTrainActive) {
  return std::floor(ProgressValueCurveFloor(floor) *
                    (bossTrainActive ? BOSS_COINDROP_MULTIPLIER_BOSSTRAIN : BOSS_COINDROP_MULTIPLIER));
}

double RetirementTokenReward(int floor) {
  if (floor < 20) return 2;
  const double tokens = RETIREMENT_REWARD_BASE + RETIREMENT_REWARD_INCREMENT * (floor - RETIREMENT_MIN_FLOOR);
  return std::max(1.0, std::floor(std::max(tokens, RETIREMENT_REWARD_BASE)));
}

namespace {
std::optional<int> nextDrop(const NextBossFloor& nextBossFloor, int first, int every, int floor) {
  auto drop = nextBossFloor(first);
  while (drop && *drop < floor) drop = nextBossFloor(*drop + every);
  return drop;
}
}  // namespace
std::optional<int> GetNextGuaranteedFrenzyPotionDropFloor(const NextBossFloor& nextBossFloor, int floor) {
  if (floor <= RETIREMENT_MIN_FLOOR) return RETIREMENT_MIN_FLOOR;
  return nextDrop(nextBossFloor, FRENZY_BONUS_POTION_FIRST_FLOOR, FRENZY_BONUS_POTION_EVERY_X_FLOOR, floor);
}
std::optional<int> GetNextGuaranteedRewardBoxDropFloor(const NextBossFloor& nextBossFloor, int floor) {
  return nextDrop(nextBossFloor, REWARD_BOX_BONUS_FIRST_FLOOR, REWARD_BOX_BONUS_EVERY_X_FLOOR, floor);
}
bool BossShouldDropFrenzyPotionAtFloor(const NextBossFloor& nextBossFloor, int floor) {
  return GetNextGuaranteedFrenzyPotionDropFloor(nextBossFloor, floor) == floor;
}
bool BossShouldDropRewardBoxAtFloor(const NextBossFloor& nextBossFloor, int floor) {
  return GetNextGuaranteedRewardBoxDropFloor(nextBossFloor, floor) == floor;
}

namespace {
double priceOfUpgrades(double upgrades, const UpgradeCost& cost, double coinsToCome = 0) {
  return std::floor(std::max(cost(upgrades, coinsToCome), COIN_BUNDLE_MINIMUM_BASE_VALUE * upgrades));
}

// Rounds to two significant digits. A half goes to the even digit: 1234 and 1250 both become 1200.
double roundToTwoDigits(double number) {
  if (number == 0) return 0;
  const double digits = std::pow(10, std::floor(std::log10(std::abs(number))) - 1);
  return std::nearbyint(number / digits) * digits;
}
}  // namespace

double CoinBundleSize(const ShopEntry& bundle, const UpgradeCost& cost, double coinsToCome) {
  return bundle.m_isFixedSize ? bundle.m_size : priceOfUpgrades(bundle.m_size, cost, coinsToCome);
}
double CoinBundleSizeAlternative(double coinsOfAKill, double numMinionKills) {
  return std::max(1.0, DoubleUtils::OverflowCheckedMultiplication(coinsOfAKill, numMinionKills));
}
double HighestFloorCoins(const UpgradeCost& cost) {
  return priceOfUpgrades(HIGHEST_FLOOR_COINS_MULTIPLIER, cost);
}

double TokenBundleSize(const ShopEntry& bundle, double highestTokenGain) {
  return roundToTwoDigits(std::max(bundle.m_size * highestTokenGain, bundle.m_minimum));
}

double ItemRerollDiamondCostCurve(int rarity, int rerollCounter) {
  const int known = std::clamp(rarity, 0, ITEM_HIGHEST_RARITY);
  return REROLL_PRICE_BASE_PER_RARITY[known] + REROLL_PRICE_INCREMENT_PER_RARITY[known] * rerollCounter;
}
double SkillUpgradeDustCost(int rank) { return 5 * rank + 15; }
float SkillUpgradeDamageBonus(int rank) { return std::max((rank - 1) * 0.5f, 0.f); }
int ItemEvolveCurve(int nextEvolveRank) { return 2 * nextEvolveRank - 2; }

bool IsMysteryChest(ChestType chest) { return std::ranges::count(MYSTERY_CHESTS, chest); }
bool IsRetirementChest(ChestType chest) { return std::ranges::count(RETIREMENT_CHESTS, chest); }
bool IsBasicBossChest(ChestType chest) { return std::ranges::count(BOSS_CHESTS_BASIC, chest); }
bool IsSpecialBossChest(ChestType chest) { return std::ranges::count(BOSS_CHESTS_SPECIAL, chest); }
bool IsEventBossChest(ChestType chest) { return std::ranges::count(BOSS_CHESTS_EVENT, chest); }
bool IsBossChest(ChestType chest) {
  return IsBasicBossChest(chest) || IsSpecialBossChest(chest) || IsEventBossChest(chest);
}
}  // namespace App::ConfigMeta
