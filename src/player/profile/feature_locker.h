#pragma once
#include <map>
#include <set>

namespace data {
enum class FeatureType : int;
}

namespace GameLogic {
// Stores which features of the game are unlocked.
class FeatureLocker {
 public:
  // The district, counted from 0, in which a tutorial unlocks each feature.
  std::map<data::FeatureType, int> UnlockDistricts;

  bool IsFeatureUnlocked(data::FeatureType feature) const { return m_features.contains(feature); }
  bool UnlockFeature(data::FeatureType);  // returns whether the feature was locked before
  // Returns whether the feature was unlocked before. Despite its name, the event FeatureUnlocked is raised
  // here too, so that menus show the feature's buttons as locked.
  bool LockFeature(data::FeatureType);
  void UnlockAll();
  // Returns the district, counted from 0, in which a lesson unlocks this feature; -1 if no district does.
  int GetDistrictToUnlockFeature(data::FeatureType) const;

 private:
  std::set<data::FeatureType> m_features;
};
}  // namespace GameLogic
