#pragma once
#include <map>
#include <set>

namespace data {
enum class FeatureType : int;
}

namespace GameLogic {
// Knows which features of the game the player can use.
class FeatureLocker {
 public:
  // The district, counted from 0, in which a tutorial unlocks each feature.
  std::map<data::FeatureType, int> UnlockDistricts;

  bool IsFeatureUnlocked(data::FeatureType feature) const { return m_features.contains(feature); }
  void UnlockFeature(data::FeatureType);
  void LockFeature(data::FeatureType);
  void UnlockAll();
  // Returns the district, from 0, that unlocks this feature; -1 if none does.
  int GetDistrictToUnlockFeature(data::FeatureType) const;

 private:
  std::set<data::FeatureType> m_features;
};
}  // namespace GameLogic
