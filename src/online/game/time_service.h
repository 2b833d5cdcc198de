#pragma once
#include "online/game/request_manager.h"
#include "online/server_clock.h"

namespace online {
// The game server's clock, which timers and free gifts use.
class TimeService : public ServerClock, public Referable {
 public:
  explicit TimeService(RequestManager& requests) : m_requests(requests) {}
  Routine<> synchronise();  // requests the server's time, even if it is known, and waits for it

 private:
  void requestServerTime() override { m_requests.start(m_asking, synchronise()); }
  const Clock& localClock() const override { return m_requests.clock(); }

  RequestManager& m_requests;
  RoutineHandle m_asking;
};
}  // namespace online
