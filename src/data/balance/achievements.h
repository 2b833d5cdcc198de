#pragma once
#include <span>
#include <vector>

#include "engine/fields/fields.h"

namespace data {
// Three tiers each. The id says what is counted.
struct AchievementData {
  static constexpr std::string_view table = "Data/Catalogues/Achievements";
  static constexpr int MAX_TIER = 3;
  FreeText m_id;
  TextKey Title, Description;  // $Amount$ stands for what the tier requires
  std::vector<double> TierRequirements;
  bool BooleanProgress = false;  // done or not, nothing in between

  std::optional<double> requirement(int tier) const;  // from 1; none for a tier that there is not
  WORDS(m_id)
  FIELDS(m_id, Title, Description, TierRequirements, BooleanProgress)
};
const std::vector<AchievementData>& Achievements();
inline int GetTotalNumAchievements() {
  return static_cast<int>(Achievements().size()) * AchievementData::MAX_TIER;
}
}  // namespace data
