#pragma once
#include <vector>

#include "logic/player/player.h"
#include "logic/rewards/price.h"

// What the player can do with his monsters, and what it costs.
namespace GameLogic {
bool IsMonsterSummoned(const Player&, std::string_view monsterId);
int GetSummonedMonsterCount(const Player&);
std::vector<const MonsterInstanceData*> GetSquadMonsters(const Player&);  // those that the player owns
double getSquadMultiplier(const Player&, data::BaseStat);  // the families in the squad strengthen everybody

// By how many percent squad stats, skills and perks change a stat
double GetExternalBuffPercentage(const Player&, data::BaseStat, const RunningEffects&);

// ---- levels: counted from 0, and paid with experience potions
int GetXpRequiredForMonsterLevel(int level);  // to reach it
// Its master must be ahead of it; or only whether there are no more levels.
bool IsLevelCapped(int monsterLevel, int playerRank, bool onlyCheckMaxLevel = false);
bool CanLevelUp(const Player&, const MonsterInstanceData&);

// ---- steps of evolution, paid with the monster's own materials
struct EnhancementCost {
  data::EvoMaterialType tier{};
  int count = 0;
};
EnhancementCost costOfStep(int step);  // to go on from there; nothing at the last one

int GetSummoningCost();  // common materials
bool CanSummonMonster(const Player&, std::string_view monsterId);

struct Enhancements {
  int timesToEnhance = 0;
  int materialsRequiredToEnhance = 0;
  bool canEvolve = false;  // the last of them leads into the next tier
};
// So many steps as the player can pay at once, no farther than into the next tier.
Enhancements affordableEnhancements(const Player&, const MonsterInstanceData&);
inline bool CanEnhance(const Player& player, const MonsterInstanceData& monster) {
  return affordableEnhancements(player, monster).timesToEnhance > 0;
}
// The same if all materials are put together.
bool CanAffordNextEnhancements(const Player&, const MonsterInstanceData&, int steps);
int GetRequiredMaterialsToEvo(const MonsterInstanceData&);                       // up to the next tier
bool CanAffordEnhancement(const Player&, std::string_view monsterId, int step);  // to go on from there
int GetEnhancementLevelsForPlayerMaterials(const Player&, std::string_view monsterId, int startingStep);

// How many common materials of its monster a reward brings, as long as that one waits to be summoned.
int CalculateMaterialRewardBreakDown(const Player&, const Reward&);

// ---- skill trees
Price getRespecCost(const Player&, std::string_view monsterId);  // the first one is free
bool HasFreeRespec(const Player&, std::string_view monsterId);

// ---- families
bool GetMonsterMatchesCategory(std::string_view monsterId, std::string_view category);
bool HasCityBonus(const Player&, std::string_view category);  // in the city where the player fights
}  // namespace GameLogic
