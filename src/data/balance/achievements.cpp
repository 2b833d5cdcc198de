#include "data/balance/achievements.h"

#include "engine/content/check.h"
#include "engine/content/resources.h"

namespace App::ConfigAchievements {
namespace {
const bool registeredAtStart = registerTableToCheck<SharedData>(SharedData::table);
}

std::optional<double> SharedData::requirement(int tier) const {
  const auto index = static_cast<size_t>(tier - 1);
  return index < TierRequirements.size() ? std::optional(TierRequirements[index]) : std::nullopt;
}

const std::vector<SharedData>& SHARED_DATA() {
  static const auto achievements = resources().table<SharedData>(SharedData::table);
  return achievements;
}
}  // namespace App::ConfigAchievements
