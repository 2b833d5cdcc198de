#include "services/refresh_controller.h"

#include "logic/time/server_time.h"

namespace Service {
Token OnlineServiceRefreshController::AddServiceToList(Refresher service) {
  const auto holder = m_refreshers->emplace_back(std::make_shared<Holder>(std::move(service)));
  return Token([all = std::weak_ptr(m_refreshers), holder] {
    if (const auto refreshers = all.lock()) refreshers->remove(holder);
  });
}

void OnlineServiceRefreshController::ResetAll() {
  for (auto& holder : *m_refreshers) holder->RefreshCounter = 0;
}

void OnlineServiceRefreshController::update() {
  const double now = clock().unscaledTime;
  if (now < m_nextRefreshTime || refreshOne()) return;
  m_nextRefreshTime = now + m_chance.between(MIN_REFRESH_TIME, MAX_REFRESH_TIME);
}

// Where the clock was wrong until now, nobody knows what is out of date.
bool OnlineServiceRefreshController::refreshOne() {
  const int64_t now = GameLogic::serverTime();
  if (now + RefreshDelay < std::exchange(m_lastCheck, now)) {
    for (auto& holder : *m_refreshers) *holder = {.service = holder->service, .isLate = true};
  }
  for (const auto& holder : Holders(*m_refreshers)) {  // a copy: who asks may add others, or go
    if (!holder->isLate && holder->service.when() >= now) continue;
    if (holder->LastRefreshTime + RefreshDelay * holder->RefreshCounter >= now) continue;
    if (!holder->service.ask()) continue;
    ++holder->RefreshCounter;
    holder->LastRefreshTime = now;
    holder->isLate = false;
    return true;
  }
  return false;
}
}  // namespace Service
