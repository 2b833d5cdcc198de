#include "data/economy/summons.h"

namespace data {
std::vector<GachaBracketType> possibleResultsOfSingleSummon(const GachaBracketDatabase& steps, int misses) {
  if (misses >= MAX_SUMMONS_WITHOUT_JACKPOT) return {GachaBracketType::Jackpot};
  std::vector<GachaBracketType> all;
  for (auto& step : steps) all.push_back(step.m_gachaBracket);
  return all;
}

std::vector<GachaBracketType> resultsOfMultiSummon(const GachaBracketDatabase& steps,
                                                   GachaBracketType first) {
  std::vector<GachaBracketType> all{first};
  // Use the steps only up to the first jackpot, because a tenfold summon must end with a jackpot.
  for (auto& step : steps) {
    all.push_back(step.m_gachaBracket);
    if (step.m_gachaBracket == GachaBracketType::Jackpot) break;
  }
  return all;
}
}  // namespace data
