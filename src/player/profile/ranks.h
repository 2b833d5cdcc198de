#pragma once
#include <map>
#include <string>
#include <vector>

#include "player/profile/player.h"

// The player's ranks. Each rank costs more experience than the one before.
namespace GameLogic {
class LevelUpRules {
 public:
  static constexpr std::string_view source = "JDW/Rules/Rules-LevelUp";
  // Reads a table with the columns rank, experience and maximum energy. Throws if a row is wrong.
  explicit LevelUpRules(const std::string& csv);
  LevelUpRules();  // reads the game's own file, LevelUpRules::source

  // Returns the maximum of ResourceType::Energy that screens show for this rank. Nothing enforces it. Squad
  // perks cost another energy, ResourceType::Perk.
  int getMaxEnergyForLevel(int rank) const;

  // Returns the total experience that this rank requires; 0 for a rank after the last one.
  double getXpRequirementForLevel(int rank) const;
  // Returns the rank of a player who has gained this much experience in all. Nothing uses this yet.
  int getLevelForXp(double xp) const;
  // Returns the experience between the two ranks; 0 if `fromRank` is the last one. Only tests use this yet.
  double getNeededXpForTargetLevel(int fromRank, int targetRank) const;
  // Return how much of the next rank's experience a player has who has gained `totalXp` in all: as a number,
  // and as a share from 0 to 1. Only tests use these functions yet.
  double getProgressTowardsNextLevel(int rank, double totalXp) const;
  float getNormalizedProgressTowardsNextLevel(int rank, double totalXp) const;

 private:
  std::map<int, int> m_maxEnergy;
  // The total experience that a player needs for each rank. The index is the rank.
  std::vector<double> m_levelXpRequirements{0};
};

bool isAtMaxRank(const Player&);
// Returns the experience that the player's next rank costs; 0 if he has the last rank.
double xpCostOfNextRank(const Player&);
// Returns the experience that the rank after `rank` costs; 0 if `rank` is the last one.
double xpCostOfNextRank(int rank);
bool canRankUp(const Player&);
struct RankProgress {
  int rank = 1;
  double experience = 0;  // experience that the player has gained since he reached `rank`
};
// Returns the rank and experience before the player gained `gainedXp`, to animate the experience bar.
RankProgress rankProgressBefore(const Player&, double gainedXp);
// Returns how much of the next rank's experience the player has, from 0 to 1; 1 at the last rank.
float getNormalizedProgressTowardsNextLevel(const Player&);
}  // namespace GameLogic
