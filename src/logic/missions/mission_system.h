#pragma once
#include "data/enums/feature_type.h"
#include "engine/scene/component.h"
#include "engine/system/token.h"

namespace GameLogic {
// Asks for new missions when the time of the old ones is over.
class MissionSystem : public Component {
 public:
  Switch Waits;  // held while the player looks at the old ones

  int64_t GetRefreshTimeStamp() const;  // when their time is over; 0 if there are none
  bool Refresh();                       // false if the old ones must stay for now
  void beginDay();                      // if their time is over

 private:
  void enabled() override;
  void onGameStateInitialized();
  void onFeatureUnlocked(data::FeatureType);

  RoutineHandle m_asking;
};
}  // namespace GameLogic
