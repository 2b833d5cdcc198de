#include "player/profile/megaboxes.h"

#include "data/config/app.h"
#include "engine/formats/dates.h"
#include "player/time/server_time.h"

namespace GameLogic {
int PlayerMegaboxController::GetMaxCount() {
  return App::ConfigApp::IsChina() ? MAX_COUNT_CHINA : MAX_COUNT_DEFAULT;
}
void PlayerMegaboxController::CheckDate() {
  const Date today = localDate(static_cast<double>(serverTime()));
  if (today.day == m_lastBoughtDay && today.month == m_lastBoughtMonth) return;
  m_lastBoughtDay = today.day;
  m_lastBoughtMonth = today.month;
  m_counter = 0;
}
int PlayerMegaboxController::GetCounter() {
  CheckDate();
  return m_counter;
}
bool PlayerMegaboxController::CanBuy(int amount) {
  return !IsLimited() || GetCounter() + amount <= GetMaxCount();
}
void PlayerMegaboxController::AddMegaboxBought(int amount) { m_counter = GetCounter() + amount; }
}  // namespace GameLogic
