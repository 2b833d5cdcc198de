#include "player/profile/feature_locker.h"

#include "data/enums/feature_type.h"
#include "player/events/player_events.h"

namespace GameLogic {
using data::FeatureType;

bool FeatureLocker::UnlockFeature(FeatureType feature) {
  const bool wasLocked = m_features.insert(feature).second;
  if (wasLocked) playerEvents().FeatureUnlocked(feature);
  return wasLocked;
}
bool FeatureLocker::LockFeature(FeatureType feature) {
  const bool wasUnlocked = m_features.erase(feature) > 0;
  playerEvents().FeatureUnlocked(feature);
  return wasUnlocked;
}
void FeatureLocker::UnlockAll() {
  for (auto& [name, value] : namesOf(FeatureType{})) UnlockFeature(static_cast<FeatureType>(value));
}

int FeatureLocker::GetDistrictToUnlockFeature(FeatureType feature) const {
  const auto district = UnlockDistricts.find(feature);
  return district == UnlockDistricts.end() ? -1 : district->second;
}
}  // namespace GameLogic
