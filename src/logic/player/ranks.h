#pragma once
#include <map>
#include <string>
#include <vector>

#include "logic/player/player.h"

// The player's ranks: experience leads from one to the next, and each allows for more energy.
namespace GameLogic {
class LevelUpRules {
 public:
  static constexpr std::string_view source = "JDW/Rules/Rules-LevelUp";
  explicit LevelUpRules(const std::string& csv);  // rank, experience, energy; throws what is wrong with it
  LevelUpRules();                                 // the game's own

  int getMaxEnergyForLevel(int rank) const;  // of the nearest rank that there is

  // All experience since the first rank, none of it spent
  double getXpRequirementForLevel(int rank) const;  // 0 behind the last rank
  int getLevelForXp(double xp) const;
  double getNeededXpForTargetLevel(int fromRank, int targetRank) const;  // 0 from the last rank on

 private:
  std::map<int, int> m_maxEnergy;
  std::vector<double> m_levelXpRequirements{0};  // by rank
};

bool isAtMaxRank(const Player&);
double getNeededXp(const Player&);  // from this rank to the next; it is spent then
double getNeededXp(int rank);       // 0 at the last one
bool canRankUp(const Player&);
struct RankProgress {
  int rank = 1;
  double experience = 0;  // since this rank
};
RankProgress rankProgressBefore(const Player&, double gainedXp);  // and the ranks that it has led to
float getNormalizedProgressTowardsNextLevel(const Player&);       // 1 at the last rank
}  // namespace GameLogic
