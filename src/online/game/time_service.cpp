#include "online/game/time_service.h"

namespace online {
Routine<> TimeService::synchronise() {
  const auto time = m_requests.Send(requests::GetTime{});
  co_await time;
  applyServerTime(time.IsSuccessful() ? std::optional(time.Data()) : std::nullopt);
}
}  // namespace online
