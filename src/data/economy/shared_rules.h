#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "data/economy/materials.h"
#include "data/tables/database_system.h"

// Rules that the game and its server both need: the game shows a price or reward, and the server takes or
// grants it. If one of them had a formula of its own, players would see wrong numbers. More shared rules
// stand in materials.h, prices.h, summons.h, mission_names.h and prestige.h, and in data/balance/curves.h.
namespace data {
struct IBossData;

// ---- Monsters
// Returns how many experience potions it costs to reach this level from the one before. The first level is 0.
int potionsForLevel(const DatabaseSystem&, int level);
bool isHighestLevel(const DatabaseSystem&, int level);
// Whether the player needs his next rank before a monster can rise above this level. The first rank is 1.
constexpr bool isCappedByRank(int level, int rank) { return level + 1 >= rank; }
constexpr int skillPointsPerLevel = 1;  // points that a monster gets for each level after the first

struct EnhancementCost {
  EvoMaterialType tier{};
  int count = 0;
};
// Returns the price of the step of evolution that follows `step`, in materials. Its `count` is 0 if there is
// no such step. The price that follows step 0 is that of summoning the monster.
EnhancementCost costOfNextStep(const DatabaseSystem&, int step);
// Exchanges rarer materials for common ones until there are enough to summon the monster.
EvoMaterials breakDownForSummoning(const DatabaseSystem&, const EvoMaterials&);

// Returns the monsters that a jackpot can bring: those that the summoning machine has and the player has not.
std::vector<std::string> newMonstersInSummons(const DatabaseSystem&,
                                              const std::function<bool(const std::string& id)>& isSummoned);

// ---- The player's rank
// Returns the experience that the rank after `rank` costs; 0 if `rank` is the last one.
int experienceForNextRank(const DatabaseSystem&, int rank);
bool hasExperienceForNextRank(const DatabaseSystem&, int rank, double experience);

// ---- Coins
// Returns the coins for a reward that is worth `count` defenders of this district.
double coinsOfDefenders(const DatabaseSystem&, int district, int count, double bonusFactor);

// ---- Prestige
// Return the index of the last milestone that a player has reached with this district, or so many missions.
int districtMilestone(const DatabaseSystem&, int district);
int missionMilestone(const DatabaseSystem&, int missions);
// Returns the tokens for a prestige after these milestones. The player gets the whole number below.
float prestigeTokens(const DatabaseSystem&, int districtMilestone, int missionMilestone);
// Whether players can buy this level of a boost. The first level is 1.
bool isBoostLevelForSale(const DatabaseSystem&, std::string_view boostId, int level);

// ---- Bosses and hunts
// Returns the boss that a player meets after he has defeated `defeated` others in this campaign.
const IBossData& nextBoss(const DatabaseSystem&, Campaign, int defeated);

// A reward for defeating `bosses` bosses in a hunt. The player's rank must be at least `fromRank`.
struct HuntMilestone {
  int number = 0;  // counts from 1
  int bosses = 0, fromRank = 0;
  std::string rewardId;
};
// `variant`: see HuntCalendarData::m_milestoneVariant.
std::vector<HuntMilestone> huntMilestones(const DatabaseSystem&, int variant);

// Equal cards in a pack that players can buy in a hunt.
struct HuntCards {
  BuffRarity rarity{};
  int count = 0;
  std::string costId;  // the price of each card
};
std::vector<HuntCards> cardsInHuntPack(const DatabaseSystem&, int pack);  // empty if there is no such pack
}  // namespace data
