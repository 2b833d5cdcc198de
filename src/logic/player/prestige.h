#pragma once
#include "data/enums/characters.h"
#include "logic/player/player.h"

// What a prestige pays, and the prestige buffs that its tokens buy. The number of tokens depends on how far
// the player has come since the last prestige. Completed missions multiply it.
namespace GameLogic {
float GetTotalPrestigeCurrencyAwardedAtPrestige(const Player&);
struct PrestigeReward {
  float tokens = 0;  // rounded down, as they are paid
  int frenzyPotions = 0;
};
PrestigeReward getPrestigeReward(const Player&);  // what a prestige would pay now
inline bool PlayerCanPrestige(const Player& player) {
  return GetTotalPrestigeCurrencyAwardedAtPrestige(player) > 0;
}

// Each of these two goes on to the next row of the tables that say what a prestige pays. Returns false if the
// player has not come so far. It goes on by only one row, because each is shown to the player.
bool UpgradeDistrictMilestone(Player&);
bool UpgradeMissionMilestone(Player&);
// Sets DistrictMilestoneLevel and MissionMilestoneLevel to what the player has reached, without showing him
// anything.
void CalculateMilestoneLevels(Player&);
bool IsMaxDistrictMilestone(const Player&);
bool IsMaxMissionMilestone(const Player&);
int GetDistrictMilestoneReward(const Player&, bool nextMilestone);  // tokens, before missions multiply them
float getMissionMilestoneMultiplier(const Player&, bool nextMilestone);

float GetBuffValue(const Player&, std::string_view buffId);  // the sum of all levels that the player owns
float getPrestigeBonus(const Player&, data::BaseStat);  // what the owned buffs add to a stat, as a fraction
int GetCostForPrestigeBuffLevel(int level);             // price in tokens
bool BoostsEmpty(const Player&);                        // whether the player owns no prestige buff

// ---- Progress towards the next prestige level, and towards the next rewards
struct PrestigeProgress {
  int complete = 0, required = 0;
};
PrestigeProgress GetPrestigeMissionProgress(const Player&);
PrestigeProgress GetPrestigeDistrictProgress(const Player&);
// Return how far the player is from the next row of each table. After that a prestige pays more.
PrestigeProgress getNextDistrictMilestone(const Player&);
PrestigeProgress getNextMissionMilestone(const Player&);
// Returns what a prestige in this district pays; null if the table names no reward.
const data::RewardsData* GetRewardsForPrestigeLevel(int district);

// ---- The store of prestige buffs: it offers the next levels of some buffs, in the order of their table
constexpr size_t CONCURRENT_PRESTIGE_BUFF_OFFERS = 6;
bool isOwned(const Player&, const PrestigeBuffOffer&);
bool isForSale(const PrestigeBuffOffer&);  // whether the tables still have this level of the buff
// Removes offers that the player has bought or that the tables no longer have, then adds new ones until the
// store is full. `lastPurchased` is what he has bought just now, if anything.
void refillPrestigeBuffOffers(Player&, const PrestigeBuffOffer& lastPurchased = {});
}  // namespace GameLogic
