#pragma once
#include <map>
#include <string>
#include <vector>

#include "logic/player/player.h"

// The player's ranks. Experience leads from one to the next.
namespace GameLogic {
class LevelUpRules {
 public:
  static constexpr std::string_view source = "JDW/Rules/Rules-LevelUp";
  // Reads a table with the columns rank, experience and maximum energy. Throws if a row is wrong.
  explicit LevelUpRules(const std::string& csv);
  LevelUpRules();  // reads the game's own table, `source`

  int getMaxEnergyForLevel(int rank) const;  // takes the nearest rank that the table has

  // These three functions count all experience since the first rank. The wallet has less, because each new
  // rank is paid with it.
  double getXpRequirementForLevel(int rank) const;  // 0 after the last rank
  int getLevelForXp(double xp) const;
  double getNeededXpForTargetLevel(int fromRank, int targetRank) const;  // 0 if fromRank is the last

 private:
  std::map<int, int> m_maxEnergy;
  std::vector<double> m_levelXpRequirements{0};  // total experience that each rank requires, by rank
};

bool isAtMaxRank(const Player&);
double getNeededXp(const Player&);  // experience that the next rank costs
double getNeededXp(int rank);       // 0 at the last rank
bool canRankUp(const Player&);
struct RankProgress {
  int rank = 1;
  double experience = 0;  // gained since this rank was reached
};
// Returns rank and experience as they were before the player gained this experience, for the animation of the
// bar.
RankProgress rankProgressBefore(const Player&, double gainedXp);
float getNormalizedProgressTowardsNextLevel(const Player&);  // from 0 to 1; 1 at the last rank
}  // namespace GameLogic
