#pragma once
#include <functional>
#include <optional>
#include <string_view>

#include "data/economy/soft_currency.h"

// Formulas for prices, drops and rewards.
namespace data {
enum class ChestType : int;
struct ShopEntry;

// Returns the coins for a defender in the district `floor`, before all bonuses.
double MinionCoinDropCurve(const DistrictSoftCurrencyDatabase&, int floor);
// Returns the extra coins for a multikill, before all bonuses.
double MultikillCoinGainCurve(const DistrictSoftCurrencyDatabase&, int killCount, int floor);
double BossCoinDropCurve(int floor, bool bossTrainActive);
// Returns `base`, multiplied by both factors, doubled and rounded down.
double coinsWithBonuses(double base, int multiplier, double monstersFactor = 1);

double RetirementTokenReward(int floor);

// A function that finds the next district with a boss, beginning with `floor`.
using NextBossFloor = std::function<std::optional<int>(int floor)>;
// Returns the first district from `floor` on where a frenzy potion is sure to drop.
std::optional<int> GetNextGuaranteedFrenzyPotionDropFloor(const NextBossFloor&, int floor);
bool BossShouldDropFrenzyPotionAtFloor(const NextBossFloor&, int floor);
std::optional<int> GetNextGuaranteedRewardBoxDropFloor(const NextBossFloor&, int floor);
bool BossShouldDropRewardBoxAtFloor(const NextBossFloor&, int floor);

// Returns the price of `upgrades` more upgrades than the player's coins and `coinsToCome` pay for.
using UpgradeCost = std::function<double(double upgrades, double coinsToCome)>;
// Returns how many coins a bundle contains.
double CoinBundleSize(const ShopEntry&, const UpgradeCost&, double coinsToCome = 0);
// Returns how many coins `amount` bundles contain together. Only tests use it.
double CalculateCoinBundleSize(const ShopEntry&, const UpgradeCost&, int amount);
// Returns the coins for this many kills, but at least 1. Only tests use it.
double CoinBundleSizeAlternative(double coinsOfAKill, double numMinionKills);
double HighestFloorCoins(const UpgradeCost&);  // coins for reaching a higher district than ever before
double TokenBundleSize(const ShopEntry&, double highestTokenGain);

double ItemRerollDiamondCostCurve(int rarity, int rerollCounter);
double SkillUpgradeDustCost(int rank);
float SkillUpgradeDamageBonus(int rank);
// Returns how many ranks an item must gain for the evolution to `evolveRank`.
int ItemEvolveCurve(int evolveRank);
// An item can be used from the district where it was found. Nothing uses this function yet.
constexpr int ItemUnlockFloor(int floor) { return floor; }
constexpr int BalancedItemRank() { return 1; }  // a super frenzy raises equipped items to at least this rank

bool IsMysteryChest(ChestType);
bool IsRetirementChest(ChestType);
bool IsBasicBossChest(ChestType);
bool IsSpecialBossChest(ChestType);
bool IsEventBossChest(ChestType);
bool IsBossChest(ChestType);

// Whether the shop's bundles can contain this pet: none can yet.
constexpr bool IsActivePetId(std::string_view) { return false; }
constexpr bool IsActivePetSkinId(std::string_view) { return false; }
// Despite its name, always returns the same pet, because IsActivePetId() accepts none yet.
constexpr std::string_view GetRandomActivePetId() { return "Pet001"; }
}  // namespace data
