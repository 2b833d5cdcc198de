#include "data/balance/achievements.h"

#include "engine/content/check.h"
#include "engine/content/resources.h"

namespace data {
namespace {
const bool registeredAtStart = registerTableToCheck<AchievementData>(AchievementData::table);
}

std::optional<double> AchievementData::requirement(int tier) const {
  const auto index = static_cast<size_t>(tier - 1);
  return index < TierRequirements.size() ? std::optional(TierRequirements[index]) : std::nullopt;
}

const std::vector<AchievementData>& Achievements() {
  static const auto achievements = resources().table<AchievementData>(AchievementData::table);
  return achievements;
}
}  // namespace data
