#pragma once
#include <functional>
#include <optional>
#include <string_view>

#include "data/economy/soft_currency.h"

// Prices, drops and rewards that are computed.
namespace data {
enum class ChestType : int;
struct ShopEntry;

// Coins that a defender drops, and those that defeating several at once adds.
double MinionCoinDropCurve(const DistrictSoftCurrencyDatabase&, int floor);
double MultikillCoinGainCurve(const DistrictSoftCurrencyDatabase&, int killCount, int floor);
double BossCoinDropCurve(int floor, bool bossTrainActive);
// What the player gets for so many times a base, in whole coins: twice as much, and what his monster adds.
double CoinRoll(double base, int multiplier, double monstersFactor = 1);

double RetirementTokenReward(int floor);

// The next floor at which a boss is sure to drop a frenzy potion; none if there is no boss ahead. Whoever
// asks knows the next floor with a boss, from a floor on.
using NextBossFloor = std::function<std::optional<int>(int floor)>;
std::optional<int> GetNextGuaranteedFrenzyPotionDropFloor(const NextBossFloor&, int floor);
bool BossShouldDropFrenzyPotionAtFloor(const NextBossFloor&, int floor);
std::optional<int> GetNextGuaranteedRewardBoxDropFloor(const NextBossFloor&, int floor);
bool BossShouldDropRewardBoxAtFloor(const NextBossFloor&, int floor);

// A bundle of coins stands for so many upgrades of the best item, whose price the player knows: those that
// his coins, and others that he is about to get, pay for already do not count.
using UpgradeCost = std::function<double(double upgrades, double coinsToCome)>;
double CoinBundleSize(const ShopEntry&, const UpgradeCost&, double coinsToCome = 0);
double CalculateCoinBundleSize(const ShopEntry&, const UpgradeCost&, int amount);  // of several at once
double CoinBundleSizeAlternative(double coinsOfAKill, double numMinionKills);      // the worth of kills
double HighestFloorCoins(const UpgradeCost&);  // also what a leaderboard counts
double TokenBundleSize(const ShopEntry&, double highestTokenGain);

double ItemRerollDiamondCostCurve(int rarity, int rerollCounter);
double SkillUpgradeDustCost(int rank);
float SkillUpgradeDamageBonus(int rank);
int ItemEvolveCurve(int evolveRank);                        // runestones evolve alike
constexpr int ItemUnlockFloor(int floor) { return floor; }  // items can be used where they are found,
constexpr int BalancedItemRank() { return 1; }              // and begin at the first rank

bool IsMysteryChest(ChestType);
bool IsRetirementChest(ChestType);
bool IsBasicBossChest(ChestType);
bool IsSpecialBossChest(ChestType);
bool IsEventBossChest(ChestType);
bool IsBossChest(ChestType);

// Pets of the vendor's bundles: none of them is in play, so a bundle falls back to the first.
constexpr bool IsActivePetId(std::string_view) { return false; }
constexpr bool IsActivePetSkinId(std::string_view) { return false; }
constexpr std::string_view GetRandomActivePetId() { return "Pet001"; }
}  // namespace data
