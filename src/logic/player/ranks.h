#pragma once
#include <map>
#include <string>

#include "logic/player/player.h"

// The player's ranks: experience leads from one to the next, and each allows for more energy.
namespace GameLogic {
class LevelUpRules {
 public:
  static constexpr std::string_view source = "JDW/Rules/Rules-LevelUp";
  explicit LevelUpRules(const std::string& csv);  // rank, experience, energy; throws what is wrong with it
  LevelUpRules();                                 // the game's own

  int getMaxEnergyForLevel(int rank) const;  // of the nearest rank that there is

 private:
  std::map<int, int> m_maxEnergy;
};

bool isAtMaxRank(const Player&);
double getNeededXp(const Player&);  // from this rank to the next; it is spent then
bool canRankUp(const Player&);
float getNormalizedProgressTowardsNextLevel(const Player&);  // 1 at the last rank
}  // namespace GameLogic
