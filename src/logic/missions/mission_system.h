#pragma once
#include "data/enums/feature_type.h"
#include "engine/scene/component.h"
#include "engine/system/token.h"
#include "logic/missions/mission_set.h"

namespace GameLogic {
// Asks for new missions when the time of the old ones is over.
class MissionSystem : public Component {
 public:
  Switch Waits;  // held while the player looks at the old ones

  int64_t GetRefreshTimeStamp() const;  // when their time is over; 0 if there are none
  bool Refresh();                       // false if the old ones must stay for now

 private:
  void enabled() override;
  void onGameStateInitialized();
  void beginDay();
  Routine<> beginDayAfterPrizes();
  void onMissionEnded(Ref<MissionInstance>) { start(m_renewing, beginDayAfterPrizes()); }
  void onFeatureUnlocked(data::FeatureType);

  RoutineHandle m_asking, m_renewing;
};
}  // namespace GameLogic
