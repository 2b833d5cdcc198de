#pragma once
#include "data/enums/feature_type.h"
#include "engine/scene/component.h"
#include "engine/system/token.h"
#include "player/missions/mission_set.h"

namespace GameLogic {
// Requests new missions from the server when the time of the old ones is over.
class MissionSystem : public Component {
 public:
  Switch MissionsAreShown;  // while this switch is on, MissionSystem requests no new missions

  // Returns the server time at which the player's missions end; 0 if he has none.
  int64_t GetRefreshTimeStamp() const;
  // Requests new missions, unless the player looks at the old ones. Returns whether it has started a request.
  bool Refresh();

 private:
  void enabled() override;
  void onGameStateInitialized();

  RoutineHandle m_asking;
};
}  // namespace GameLogic
