#pragma once
#include "engine/scene/component.h"
#include "engine/system/token.h"

namespace Service {
// Requests new goods for the shop when the old ones have expired.
class FOMOStoreSystem : public Component {
 public:
  // On while the player looks at the shop's goods. Until he leaves, the goods and the reward for a video are
  // not replaced automatically.
  Switch isWatched;

  int64_t GetRefreshTimeStamp() const;  // server time at which the goods expire; 0: there are none yet
  bool Refresh();
  void ForceRefresh();  // requests new goods at once, unless a request is open
  bool ServerRequestActive() const { return m_request.running(); }

 private:
  void enabled() override;
  void onGameStateInitialized();
  static Routine<> request();
  RoutineHandle m_request;
};
}  // namespace Service
