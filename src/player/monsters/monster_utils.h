#pragma once
#include <vector>

#include "data/economy/shared_rules.h"
#include "player/profile/player.h"
#include "player/rewards/price.h"

// Queries about the player's monsters, such as what he can do with them, and what it costs.
namespace GameLogic::MonsterUtils {
bool IsMonsterSummoned(const Player&, std::string_view monsterId);
int GetSummonedMonsterCount(const Player&);
// Returns the squad's monsters in their order. Ids that the player's collection lacks are left out.
std::vector<const MonsterInstanceData*> GetSquadMonsters(const Player&);
// Returns the factor for this stat that results from the family bonuses of all monsters in the squad.
double GetSquadMultipler(const Player&, data::BaseStat);

// Returns by how many percent squad stats, skills and perks raise a stat. Nothing uses this yet.
double GetExternalBuffPercentage(const Player&, data::BaseStat, const StatFactors&);

// ---- Levels: counted from 0, and paid with experience potions
// Returns how many experience potions it costs to reach this level from the one before.
int GetXpRequiredForMonsterLevel(int level);
// Whether this is the highest level that the player's rank allows. `onlyCheckMaxLevel` ignores the rank.
bool IsLevelCapped(int monsterLevel, int playerRank, bool onlyCheckMaxLevel = false);
bool CanLevelUp(const Player&, const MonsterInstanceData&);

// ---- Evolution and summoning, paid with materials that the player collects for each monster separately
using data::EnhancementCost;
// Returns the price of the step of evolution that follows `step`. Its `count` is 0 if there is no such step.
EnhancementCost costOfNextStep(int step);

// Returns how many common materials of a monster it costs to summon that monster.
int GetSummoningCost();
bool CanSummonMonster(const Player&, std::string_view monsterId);

struct Enhancements {
  int timesToEnhance = 0;
  int materialsRequiredToEnhance = 0;
  // Whether `timesToEnhance` steps are enough to reach the next tier.
  bool canEvolve = false;
};
// Returns how many steps of evolution the player can pay without converting materials, up to the next tier.
Enhancements affordableEnhancements(const Player&, const MonsterInstanceData&);
inline bool CanAffordNextEnhancement(const Player& player, const MonsterInstanceData& monster) {
  return affordableEnhancements(player, monster).timesToEnhance > 0;
}
// Whether the player can pay the monster's next `steps` steps if he converts materials. Nothing uses this
// yet.
bool CanAffordNextEnhancements(const Player&, const MonsterInstanceData&, int steps);
// Returns how many materials of all types the monster's remaining steps to the next tier cost.
int GetRequiredMaterialsToEvo(const MonsterInstanceData&);
// Whether the monster's materials, converted if necessary, pay for its evolution step after `currentStep`.
// Nothing uses this yet.
bool CanAffordEnhancement(const Player&, std::string_view monsterId, int currentStep);
int GetEnhancementLevelsForPlayerMaterials(const Player&, std::string_view monsterId, int startingStep);

// Returns how many common materials of a monster the player gains with this reward. If he still has too few
// to summon the monster, also counts those that he can make from rarer ones. 0 if he has the monster.
int CalculateMaterialRewardBreakDown(const Player&, const Reward&);

// ---- Resetting a monster's skill trees
// Returns the price of resetting the monster's skill trees. The first reset in each tier is free.
Price getRespecCost(const Player&, std::string_view monsterId);
bool HasFreeRespec(const Player&, std::string_view monsterId);

// ---- Monster families (categories)
bool GetMonsterMatchesCategory(std::string_view monsterId, std::string_view category);
bool HasCityBonus(const Player&, std::string_view category);  // whether the current city favours this family
}  // namespace GameLogic::MonsterUtils
