#pragma once
#include "online/platform/request.h"
#include "online/server_clock.h"

namespace backend {
class TrivaneManager;

// The clock of the backend platform.
class TimeService : public online::ServerClock {
 public:
  struct Synchronisation {
    bool success;
    int64_t serverTime;  // seconds since 1970
  };
  Event<const Synchronisation&> Synchronised;

  explicit TimeService(TrivaneManager& manager) : m_manager(manager) {}
  void applyServerTime(const Answer&);  // sets the clock by an answer to "/time"

 private:
  void requestServerTime() override;
  const Clock& localClock() const override;

  TrivaneManager& m_manager;
};
}  // namespace backend
