#include "player/profile/feature_locker.h"

#include "data/enums/feature_type.h"
#include "player/events/player_events.h"

namespace GameLogic {
using data::FeatureType;

void FeatureLocker::UnlockFeature(FeatureType feature) {
  if (m_features.insert(feature).second) playerEvents().FeatureUnlocked(feature);
}
void FeatureLocker::LockFeature(FeatureType feature) {
  m_features.erase(feature);
  playerEvents().FeatureUnlocked(feature);
}
void FeatureLocker::UnlockAll() {
  for (auto& [name, value] : namesOf(FeatureType{})) UnlockFeature(static_cast<FeatureType>(value));
}

int FeatureLocker::GetDistrictToUnlockFeature(FeatureType feature) const {
  const auto district = UnlockDistricts.find(feature);
  return district == UnlockDistricts.end() ? -1 : district->second;
}
}  // namespace GameLogic
