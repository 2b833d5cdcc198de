#pragma once
#include "data/enums/characters.h"
#include "logic/player/player.h"

// Beginning again: what it pays, and the buffs that it buys. The farther the last run led, the more tokens;
// missions multiply them.
namespace GameLogic {
float GetTotalPrestigeCurrencyAwardedAtPrestige(const Player&);
struct PrestigeReward {
  float tokens = 0;  // whole ones, as they are paid
  int frenzyPotions = 0;
};
PrestigeReward getPrestigeReward(const Player&);  // if he began again now
inline bool PlayerCanPrestige(const Player& player) {
  return GetTotalPrestigeCurrencyAwardedAtPrestige(player) > 0;
}

// The next row of the tables that pay, if the player has come so far. One at a time: each is shown.
bool UpgradeDistrictMilestone(Player&);
bool UpgradeMissionMilestone(Player&);
void CalculateMilestoneLevels(Player&);  // as far as the player has come
bool IsMaxDistrictMilestone(const Player&);
bool IsMaxMissionMilestone(const Player&);
int GetDistrictMilestoneReward(const Player&, bool nextMilestone);  // tokens, before missions multiply them
float getMissionMilestoneMultiplier(const Player&, bool nextMilestone);

float GetBuffValue(const Player&, std::string_view buffId);  // all levels of it together
float getPrestigeBonus(const Player&, data::BaseStat);       // what they add to a stat, as a fraction
int GetCostForPrestigeBuffLevel(int level);                  // tokens
bool BoostsEmpty(const Player&);                             // none was bought yet

// ---- what leads to the next prestige level, and how much of it is done
struct PrestigeProgress {
  int complete = 0, required = 0;
};
PrestigeProgress GetPrestigeMissionProgress(const Player&);
PrestigeProgress GetPrestigeDistrictProgress(const Player&);
PrestigeProgress getNextDistrictMilestone(const Player&);           // the way to the next reward
PrestigeProgress getNextMissionMilestone(const Player&);            // and to what multiplies it
const data::RewardsData* GetRewardsForPrestigeLevel(int district);  // for who comes so far; or none

// ---- The store shows the next levels of a few buffs, in the order of their table.
constexpr size_t CONCURRENT_PRESTIGE_BUFF_OFFERS = 6;
bool isOwned(const Player&, const PrestigeBuffOffer&);
bool isForSale(const PrestigeBuffOffer&);  // a level that the tables do not know would be worth nothing
// Takes away what was bought, and what nobody sells any more, and fills the store again.
void refillPrestigeBuffOffers(Player&, const PrestigeBuffOffer& lastPurchased = {});
}  // namespace GameLogic
