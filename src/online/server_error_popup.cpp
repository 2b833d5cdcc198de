#include "online/server_error_popup.h"

#include "core/root/binder.h"
#include "platform/device/alert_view.h"

namespace online {
void ServerErrorPopup::Show(RequestStatus status) {
  m_status = std::move(status);
  m_open = true;
  ++m_said;
  m_backKey = App::Binder::BackKey.addListener(App::BackKeyRank::ServerErrorPopup, [this] {
    // Keep the popup if another device may be playing with the account: trying again would not help, only a
    // restart does.
    if (m_status.ErrorCode != ErrorCode::SaveDataForIncorrectMode) Retry();
    return App::BackKeyAnswer::Hidden;
  });
  Changed();
}

Token ServerErrorPopup::showWhileHeld(RequestStatus status) {
  Show(std::move(status));
  return Token([this, mine = m_said] {
    if (mine == m_said) Close();
  });
}

void ServerErrorPopup::Close() {
  if (!std::exchange(m_open, false)) return;
  m_backKey.release();
  Changed();
}

void ServerErrorPopup::Retry() {
  if (!m_open) return;
  Close();
  Retried();
}

void ServerErrorPopup::Restart() {
  Close();
  App::Binder::EventBus.HardReset(App::GameLoadType::InitGame);
}

bool ServerErrorPopup::isRetryable() const {
  const int64_t code = m_status.HttpStatusCode;
  return code < 2 || code == 100 || code == 200 || code == 408;
}

ServerErrorPopup& serverErrorPopup() {
  static ServerErrorPopup popup;
  return popup;
}

Switch& busyOverlay() {
  static Switch busy;
  return busy;
}
Event<>& DarkenatorEnded() {
  static Event<> ended;
  return ended;
}
Switch& serverErrorPause() {
  static Switch pause;
  return pause;
}

Routine<> waitWithErrorPopup(Ref<Component> owner, Awaited needed) {
  const auto hasFailed = [&needed] { return needed.hasFailed && needed.hasFailed(); };
  Token busy;
  for (double waited = 0; !needed.isHere(); waited += owner->clock().unscaledDelta) {
    // The game may be waiting for the player's answer to a dialog. That time must not lead to an error.
    if (platform::visibleAlert()) waited = 0;
    if (waited > needed.patience || hasFailed()) {
      busy.release();
      const Token told = serverErrorPopup().showWhileHeld(needed.otherwise);
      co_await until([] { return !serverErrorPopup().IsOpen(); });
      busy = busyOverlay().hold();
      if (hasFailed()) needed.tryAgain();
      waited = 0;
    }
    co_await nextFrame();
  }
}
}  // namespace online
