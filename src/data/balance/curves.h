#pragma once
#include <functional>
#include <optional>
#include <string_view>

#include "data/economy/soft_currency.h"

namespace data {
enum class ChestType : int;
struct ShopEntry;
}  // namespace data

// Formulas for prices, drops and rewards.
namespace App::ConfigMeta {
using namespace data;

// Returns the coins that a defender is worth in the district `floor`, before all bonuses.
double MinionCoinDropCurve(const DistrictSoftCurrencyDatabase&, int floor);
// Returns the additional coins for defeating `killCount` defenders at once, before all bonuses.
double MultikillCoinGainCurve(const DistrictSoftCurrencyDatabase&, int killCount, int floor);
double BossCoinDropCurve(int floor, bool bossTrainActive);
// Returns the coins that the player gets: coinsOfOne * count * 2 * bonusFactor, rounded down.
double doubledCoinsWithBonus(double coinsOfOne, int count, double bonusFactor = 1);

double RetirementTokenReward(int floor);

// A function that returns the first district with a boss, from the district `floor` on; empty if no boss
// follows.
using NextBossFloor = std::function<std::optional<int>(int floor)>;
// Returns the next district, from `floor` on, whose boss is sure to drop a frenzy potion. The game does not
// apply this rule yet.
std::optional<int> GetNextGuaranteedFrenzyPotionDropFloor(const NextBossFloor&, int floor);
bool BossShouldDropFrenzyPotionAtFloor(const NextBossFloor&, int floor);
std::optional<int> GetNextGuaranteedRewardBoxDropFloor(const NextBossFloor&, int floor);
bool BossShouldDropRewardBoxAtFloor(const NextBossFloor&, int floor);

// A function that returns the total price of `upgrades` upgrades, beginning with the first one that the
// player cannot afford. `coinsToCome`: coins that count as his already.
using UpgradeCost = std::function<double(double upgrades, double coinsToCome)>;
// Returns how many coins the bundle contains: enough for m_size upgrades or, if m_isFixedSize is true, m_size
// coins.
double CoinBundleSize(const ShopEntry&, const UpgradeCost&, double coinsToCome = 0);
// Returns the coins for killing `numMinionKills` defenders, but at least 1 coin. Only tests use it.
double CoinBundleSizeAlternative(double coinsOfAKill, double numMinionKills);
double HighestFloorCoins(const UpgradeCost&);  // coins for reaching a higher district than ever before
double TokenBundleSize(const ShopEntry&, double highestTokenGain);

double ItemRerollDiamondCostCurve(int rarity, int rerollCounter);
double SkillUpgradeDustCost(int rank);
float SkillUpgradeDamageBonus(int rank);
// Returns how many ranks an item must gain after its last evolution before it can evolve to `nextEvolveRank`.
int ItemEvolveCurve(int nextEvolveRank);
// Returns the first district where an item can be used: the one where it was found. Nothing uses it yet.
constexpr int ItemUnlockFloor(int foundOnDistrict) { return foundOnDistrict; }
constexpr int BalancedItemRank() { return 1; }  // minimum rank of the squad's items in a super frenzy

bool IsMysteryChest(ChestType);
bool IsRetirementChest(ChestType);
bool IsBasicBossChest(ChestType);
bool IsSpecialBossChest(ChestType);
bool IsEventBossChest(ChestType);
bool IsBossChest(ChestType);

// Whether CmdRollPetBundleLootTable() can draw this pet from a loot table: none yet.
constexpr bool IsActivePetId(std::string_view) { return false; }
constexpr bool IsActivePetSkinId(std::string_view) { return false; }
// Always returns the same pet: there are no active pets yet from which it could choose.
constexpr std::string_view GetRandomActivePetId() { return "Pet001"; }
}  // namespace App::ConfigMeta
