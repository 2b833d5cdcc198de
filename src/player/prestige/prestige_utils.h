#pragma once
#include "data/enums/characters.h"
#include "player/profile/player.h"

// What a prestige pays for the player's progress, and the boosts that he buys with its tokens.
namespace GameLogic::PrestigeUtils {
float GetTotalPrestigeCurrencyAwardedAtPrestige(const Player&);
struct PrestigeReward {
  float tokens = 0;  // the tokens that the player gets, rounded down
  int frenzyPotions = 0;
};
PrestigeReward getPrestigeReward(const Player&);  // what a prestige would pay now
inline bool PlayerCanPrestige(const Player& player) {
  return GetTotalPrestigeCurrencyAwardedAtPrestige(player) > 0;
}

// Moves the player on to the next milestone, for which a prestige brings more tokens. Returns false if he has
// not reached the next milestone yet.
bool UpgradeDistrictMilestone(Player&);
bool UpgradeMissionMilestone(Player&);
// Sets DistrictMilestoneLevel and MissionMilestoneLevel to the highest milestones that the player has
// reached.
void CalculateMilestoneLevels(Player&);
bool IsMaxDistrictMilestone(const Player&);
bool IsMaxMissionMilestone(const Player&);
// Returns the tokens for a prestige, now or after the next milestone, not yet multiplied by
// getMissionMilestoneMultiplier().
int GetDistrictMilestoneReward(const Player&, bool nextMilestone);
float getMissionMilestoneMultiplier(const Player&, bool nextMilestone);

// Returns the value of this boost: the values of all levels that the player has bought, added up.
float GetBuffValue(const Player&, std::string_view buffId);
// Returns what the player's boosts add to this stat, as a fraction: 0.2 is 20 % more.
float GetPrestigeBuffBonus(const Player&, data::BaseStat);
int GetCostForPrestigeBuffLevel(int level);  // the price of this level, in tokens
bool canBuyBoost(const Player&);             // whether the player has the tokens for a boost that is for sale
bool BoostsEmpty(const Player&);             // whether the player owns no boost

// ---- Progress towards the next prestige and the next milestones, and the reward for a prestige
struct PrestigeProgress {
  int complete = 0, required = 0;
};
PrestigeProgress GetPrestigeMissionProgress(const Player&);
PrestigeProgress GetPrestigeDistrictProgress(const Player&);
// Return how many districts or missions the player has completed, and how many the next milestone requires; 0
// if there is no next milestone.
PrestigeProgress getNextDistrictMilestone(const Player&);
PrestigeProgress getNextMissionMilestone(const Player&);
// Returns the reward for a prestige in this district, without the bonus for completed missions; null if there
// is none.
const data::RewardsData* GetRewardsForPrestigeLevel(int district);
}  // namespace GameLogic::PrestigeUtils

// The store of boosts.
namespace GameLogic {
constexpr size_t CONCURRENT_PRESTIGE_BUFF_OFFERS = 6;
bool isOwned(const Player&, const PrestigeBuffOffer&);
bool isBuffLevelInTables(const PrestigeBuffOffer&);  // whether the tables still have this level of the boost
// Removes bought and invalid offers, and fills the store with new ones. `lastPurchased`: the offer just
// bought.
void GenerateNewPrestigeBuffOffers(Player&, const PrestigeBuffOffer& lastPurchased = {});
}  // namespace GameLogic
