#pragma once
#include <map>
#include <string>
#include <vector>

#include "logic/player/player.h"

// The player's ranks. Each rank costs more experience than the one before.
namespace GameLogic {
class LevelUpRules {
 public:
  static constexpr std::string_view source = "JDW/Rules/Rules-LevelUp";
  // Reads a table with the columns rank, experience and maximum energy.
  explicit LevelUpRules(const std::string& csv);
  LevelUpRules();  // reads the game's own file, LevelUpRules::source

  // Returns the limit of the player's energy at this rank.
  int getMaxEnergyForLevel(int rank) const;

  // Returns the total experience that this rank requires; 0 for unknown ranks.
  double getXpRequirementForLevel(int rank) const;
  // Returns the rank for this total experience. Nothing uses this yet.
  int getLevelForXp(double xp) const;
  // Returns the experience between the two ranks. Only tests use this yet.
  double getNeededXpForTargetLevel(int fromRank, int targetRank) const;

 private:
  std::map<int, int> m_maxEnergy;
  // The total experience that a player needs for each rank. The index is the rank.
  std::vector<double> m_levelXpRequirements{0};
};

bool isAtMaxRank(const Player&);
// Returns the experience for the player's next rank; 0 if there is none.
double getXpForNextRank(const Player&);
// Returns the experience for the rank after `rank`; 0 if there is none.
double getXpForNextRank(int rank);
bool canRankUp(const Player&);
struct RankProgress {
  int rank = 1;
  double experience = 0;  // experience that the player has gained since he reached `rank`
};
// Returns the player's rank and experience before he gained `gainedXp`.
RankProgress rankProgressBefore(const Player&, double gainedXp);
// Returns the share of the next rank's experience that the player has.
float getNormalizedProgressTowardsNextLevel(const Player&);
}  // namespace GameLogic
