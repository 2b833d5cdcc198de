#pragma once
#include <vector>

#include "logic/player/player.h"
#include "logic/rewards/price.h"

// Queries about the player's monsters: what he can do with them, and what it costs.
namespace GameLogic {
bool IsMonsterSummoned(const Player&, std::string_view monsterId);
int GetSummonedMonsterCount(const Player&);
// Returns the squad's monsters in their order.
std::vector<const MonsterInstanceData*> GetSquadMonsters(const Player&);
// Returns the factor by which the squad's monsters together raise this stat.
double getSquadMultiplier(const Player&, data::BaseStat);

// Returns by how many percent squad stats, skills and perks raise a stat. Nothing uses it yet.
double GetExternalBuffPercentage(const Player&, data::BaseStat, const RunningEffects&);

// ---- Levels: counted from 0, and paid with experience potions
// Returns how many experience potions it costs to reach this level from the one before.
int GetXpRequiredForMonsterLevel(int level);
// Whether the monster cannot gain a level: at this rank or, with `onlyCheckMaxLevel`, at any rank.
bool IsLevelCapped(int monsterLevel, int playerRank, bool onlyCheckMaxLevel = false);
bool CanLevelUp(const Player&, const MonsterInstanceData&);

// ---- Steps of evolution, paid with materials for this monster
struct EnhancementCost {
  data::EvoMaterialType tier{};
  int count = 0;
};
// Returns the price of the step after `step`; `count` is 0 if there is none.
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
// Returns the steps that the player can pay now, at most up to the next tier.
Enhancements affordableEnhancements(const Player&, const MonsterInstanceData&);
inline bool CanEnhance(const Player& player, const MonsterInstanceData& monster) {
  return affordableEnhancements(player, monster).timesToEnhance > 0;
}
// Whether materials of all types together pay for `steps` steps of evolution. Nothing uses it yet.
bool CanAffordNextEnhancements(const Player&, const MonsterInstanceData&, int steps);
// Returns how many materials the monster needs up to the next tier.
int GetRequiredMaterialsToEvo(const MonsterInstanceData&);
// Whether materials of all types together pay for the evolution step after `step`. Nothing uses it yet.
bool CanAffordEnhancement(const Player&, std::string_view monsterId, int step);
int GetEnhancementLevelsForPlayerMaterials(const Player&, std::string_view monsterId, int startingStep);

// Returns how many common materials the reward brings towards summoning its monster.
int CalculateMaterialRewardBreakDown(const Player&, const Reward&);

// ---- Resetting a monster's skill trees
// The first reset of a monster's skill trees in each tier is free.
Price getRespecCost(const Player&, std::string_view monsterId);
bool HasFreeRespec(const Player&, std::string_view monsterId);

// ---- Monster families (categories)
bool GetMonsterMatchesCategory(std::string_view monsterId, std::string_view category);
bool HasCityBonus(const Player&, std::string_view category);  // whether the current city favours this family
}  // namespace GameLogic
