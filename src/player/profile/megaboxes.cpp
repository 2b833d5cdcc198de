#include "player/profile/megaboxes.h"

#include "data/config/app.h"
#include "player/time/server_time.h"

namespace GameLogic {
int PlayerMegaboxController::GetCounter() {
  const int today = static_cast<int>(serverTime() / 86400);
  if (today != m_day) m_counter = 0;
  m_day = today;
  return m_counter;
}
bool PlayerMegaboxController::CanBuy(int amount) {
  constexpr int MAX_COUNT_CHINA = 20;
  return !App::ConfigApp::IsChina() || GetCounter() + amount <= MAX_COUNT_CHINA;
}
void PlayerMegaboxController::AddMegaboxBought(int amount) { m_counter = GetCounter() + amount; }
}  // namespace GameLogic
