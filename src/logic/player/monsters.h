#pragma once
#include <vector>

#include "logic/player/player.h"
#include "logic/rewards/price.h"

// Queries about the player's monsters: what he can do with them, and what it costs.
namespace GameLogic {
bool IsMonsterSummoned(const Player&, std::string_view monsterId);
int GetSummonedMonsterCount(const Player&);
// Returns the squad's monsters in their order. Ids that the player does not own are left out.
std::vector<const MonsterInstanceData*> GetSquadMonsters(const Player&);
// Returns 1 plus the family bonuses of all monsters in the squad. They strengthen each of its monsters.
double getSquadMultiplier(const Player&, data::BaseStat);

// Returns by how many percent squad stats, skills and perks raise a stat.
double GetExternalBuffPercentage(const Player&, data::BaseStat, const RunningEffects&);

// ---- Levels: counted from 0, and paid with experience potions
// Experience potions for the step from the level before to this one.
int GetXpRequiredForMonsterLevel(int level);
// Whether the monster cannot gain a level: it has the highest, or is at the limit that the player's rank
// sets. With `onlyCheckMaxLevel` the rank does not count.
bool IsLevelCapped(int monsterLevel, int playerRank, bool onlyCheckMaxLevel = false);
bool CanLevelUp(const Player&, const MonsterInstanceData&);

// ---- Steps of evolution: paid with materials of the same monster
struct EnhancementCost {
  data::EvoMaterialType tier{};
  int count = 0;
};
EnhancementCost costOfNextStep(
    int step);  // price of the step after `step`; its `count` is 0 if there is none

int GetSummoningCost();  // in common materials of the monster
bool CanSummonMonster(const Player&, std::string_view monsterId);

struct Enhancements {
  int timesToEnhance = 0;
  int materialsRequiredToEnhance = 0;
  bool canEvolve = false;  // whether the last of these steps leads into the next tier
};
// Returns how many steps the player can pay now with the material of the next step, at most up to the next
// tier.
Enhancements affordableEnhancements(const Player&, const MonsterInstanceData&);
inline bool CanEnhance(const Player& player, const MonsterInstanceData& monster) {
  return affordableEnhancements(player, monster).timesToEnhance > 0;
}
// Whether all materials of the monster together are worth so many steps, each by its value in common
// materials.
bool CanAffordNextEnhancements(const Player&, const MonsterInstanceData&, int steps);
int GetRequiredMaterialsToEvo(const MonsterInstanceData&);  // materials for all steps up to the next tier
// Whether all materials of the monster together pay the step after `step`.
bool CanAffordEnhancement(const Player&, std::string_view monsterId, int step);
int GetEnhancementLevelsForPlayerMaterials(const Player&, std::string_view monsterId, int startingStep);

// Returns how many common materials the reward yields if they are needed to summon its monster: better ones
// are broken down. 0 if the monster is summoned already.
int CalculateMaterialRewardBreakDown(const Player&, const Reward&);

// ---- Skill trees
// Returns the price of resetting the monster's skill trees. The first reset in each tier is free.
Price getRespecCost(const Player&, std::string_view monsterId);
bool HasFreeRespec(const Player&, std::string_view monsterId);

// ---- Monster families (categories)
bool GetMonsterMatchesCategory(std::string_view monsterId, std::string_view category);
bool HasCityBonus(const Player&, std::string_view category);  // whether the current city favours this family
}  // namespace GameLogic
