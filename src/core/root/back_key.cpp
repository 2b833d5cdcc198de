#include "core/root/back_key.h"

#include <algorithm>

namespace App {
Token BackKey::addListener(BackKeyRank rank, std::function<BackKeyAnswer()> ask) {
  const auto mine = std::make_shared<Listener>(rank, std::move(ask));
  const auto place =
      std::ranges::lower_bound(*m_listeners, rank, {}, [](auto& listener) { return listener->rank; });
  m_listeners->insert(place, mine);
  return Token([mine, all = m_listeners] { std::erase(*all, mine); });
}

BackKeyAnswer BackKey::press() {
  for (const auto& listener : Listeners(*m_listeners)) {
    // Skip this listener if an earlier one has removed it.
    if (!std::ranges::count(*m_listeners, listener)) continue;
    if (const auto answer = listener->ask(); answer != BackKeyAnswer::NotMine) return answer;
  }
  return BackKeyAnswer::NotMine;
}
}  // namespace App
