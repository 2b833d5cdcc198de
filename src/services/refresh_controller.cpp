#include "services/refresh_controller.h"

#include "player/time/server_time.h"

namespace Service {
Token OnlineServiceRefreshController::AddServiceToList(IRefreshService service) {
  const auto holder = m_refreshers->emplace_back(std::make_shared<RefreshServiceHolder>(std::move(service)));
  return Token([all = std::weak_ptr(m_refreshers), holder] {
    if (const auto refreshers = all.lock()) refreshers->remove(holder);
  });
}

void OnlineServiceRefreshController::ResetAll() {
  for (auto& holder : *m_refreshers) holder->RefreshCounter = 0;
}

void OnlineServiceRefreshController::update() {
  const double now = clock().unscaledTime;
  if (now < m_nextRefreshTime || requestOneDueRefresh()) return;
  m_nextRefreshTime = now + m_chance.between(MIN_REFRESH_TIME, MAX_REFRESH_TIME);
}

bool OnlineServiceRefreshController::requestOneDueRefresh() {
  const int64_t now = GameLogic::serverTime();
  // Loop over a copy of the list, because ask() can add and remove refreshers.
  for (const auto& holder : Holders(*m_refreshers)) {
    if (holder->service.when() >= now) continue;
    if (holder->LastRefreshTime + RefreshDelay * holder->RefreshCounter >= now) continue;
    if (!holder->service.ask()) continue;
    ++holder->RefreshCounter;
    holder->LastRefreshTime = now;
    return true;
  }
  return false;
}
}  // namespace Service
