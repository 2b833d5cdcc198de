#include "online/platform/time_service.h"

#include "online/platform/trivane_manager.h"

namespace backend {
const Clock& TimeService::localClock() const { return m_manager.clock(); }

void TimeService::requestServerTime() {
  m_manager.SendRequest({.URL = "/time"}, [this](const Answer& answer) { applyServerTime(answer); });
}

void TimeService::applyServerTime(const Answer& answer) {
  const auto time = answer.IsSuccessful() ? answer.Data.get<int64_t>("utc") : std::nullopt;
  ServerClock::applyServerTime(time);
  Synchronised({time.has_value(), time.value_or(0)});
}
}  // namespace backend
