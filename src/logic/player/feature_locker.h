#pragma once
#include <map>
#include <set>

namespace data {
enum class FeatureType : int;
}

namespace GameLogic {
// New players meet the game's features one after the other. Which ones are open follows at each start from
// the tutorials that are done.
class FeatureLocker {
 public:
  std::map<data::FeatureType, int> UnlockDistricts;  // where the tutorials open them

  bool IsFeatureUnlocked(data::FeatureType feature) const { return m_features.contains(feature); }
  // Everybody hears of what changes.
  void UnlockFeature(data::FeatureType);
  void LockFeature(data::FeatureType);
  void UnlockAll();
  int GetDistrictToUnlockFeature(data::FeatureType) const;  // -1 if no district opens it

 private:
  std::set<data::FeatureType> m_features;
};
}  // namespace GameLogic
