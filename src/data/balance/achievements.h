#pragma once
#include <span>
#include <vector>

#include "engine/fields/fields.h"

namespace App::ConfigAchievements {
constexpr int MAX_TIER = 3;

// An achievement with three tiers. Its id says what is counted.
struct SharedData {
  static constexpr std::string_view table = "Data/Catalogues/Achievements";
  FreeText m_id;
  TextKey Title, Description;  // in the description, $Amount$ stands for the tier's requirement
  std::vector<double> TierRequirements;
  bool BooleanProgress = false;  // true: the progress stays 0 until the tier is complete

  // Returns what a tier requires; none if there is no such tier. The first tier is 1.
  std::optional<double> requirement(int tier) const;
  WORDS(m_id)
  FIELDS(m_id, Title, Description, TierRequirements, BooleanProgress)
};
const std::vector<SharedData>& SHARED_DATA();  // all achievements
inline int GetTotalNumAchievements() { return static_cast<int>(SHARED_DATA().size()) * MAX_TIER; }
}  // namespace App::ConfigAchievements
