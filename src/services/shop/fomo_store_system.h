#pragma once
#include "engine/scene/component.h"
#include "engine/system/token.h"

namespace Service {
// Brings new goods for Till's shelf when their time has come. While the player stands before it, they change
// only when the shelf itself asks: not under his finger.
class FOMOStoreSystem : public Component {
 public:
  Switch isWatched;

  int64_t GetRefreshTimeStamp() const;  // 0: nothing is on the shelf yet
  bool Refresh();
  void ForceRefresh();  // unless they are on their way already
  bool ServerRequestActive() const { return m_request.running(); }

 private:
  void enabled() override;
  void onGameStateInitialized();
  static Routine<> request();
  RoutineHandle m_request;
};
}  // namespace Service
