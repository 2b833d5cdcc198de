#pragma once
#include "online/game/request_manager.h"
#include "online/server_clock.h"

namespace online {
// The game server's clock. Timers and free gifts go by it.
class TimeService : public ServerClock, public Referable {
 public:
  explicit TimeService(RequestManager& requests) : m_requests(requests) {}
  Routine<> synchronise();  // whatever the time is worth; ends with the answer

 private:
  void ask() override { m_requests.start(m_asking, synchronise()); }
  const Clock& clock() const override { return m_requests.clock(); }

  RequestManager& m_requests;
  RoutineHandle m_asking;
};
}  // namespace online
