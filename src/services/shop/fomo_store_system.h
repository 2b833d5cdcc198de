#pragma once
#include "engine/scene/component.h"
#include "engine/system/token.h"

namespace Service {
// Requests new goods for the shop's shelf when the old ones have expired. While the player looks at the
// shelf, only the shop's screen requests them, with ForceRefresh(): otherwise the goods could change under
// his finger.
class FOMOStoreSystem : public Component {
 public:
  Switch isWatched;

  int64_t GetRefreshTimeStamp() const;  // server time at which the goods expire; 0: the shelf is empty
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
