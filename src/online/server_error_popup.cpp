#include "online/server_error_popup.h"

#include "core/root/binder.h"

namespace online {
void ServerErrorPopup::Show(RequestStatus status, bool hasTriedEnough) {
  m_status = std::move(status);
  m_hasTriedEnough = hasTriedEnough;
  m_open = true;
  m_backKey = App::Binder::BackKey.answer(App::BackKeyRank::ServerErrorPopup, [this] {
    Retry();
    return App::BackKeyAnswer::Hidden;
  });
  Changed();
}

void ServerErrorPopup::Retry() {
  if (!std::exchange(m_open, false)) return;
  m_backKey.release();
  Changed();
}

bool ServerErrorPopup::isRetryable() const {
  const int64_t code = m_status.HttpStatusCode;
  return !m_hasTriedEnough && (code < 2 || code == 100 || code == 200 || code == 408);
}

ServerErrorPopup& serverErrorPopup() {
  static ServerErrorPopup popup;
  return popup;
}

Switch& requestDarkenator() {
  static Switch busy;
  return busy;
}
Event<>& darkenatorEnded() {
  static Event<> ended;
  return ended;
}
Switch& requestPause() {
  static Switch pause;
  return pause;
}

Routine<> waitFor(Ref<Component> owner, Needed needed) {
  constexpr double pause = 5;  // before what has failed is tried again without the player
  Token busy;
  for (double waited = 0; !needed.isHere(); waited += owner->clock().unscaledDelta) {
    if (waited > needed.patience || (needed.hasFailed && needed.hasFailed())) {
      busy.release();
      serverErrorPopup().Show(needed.otherwise);
      const Token closed([] { serverErrorPopup().Retry(); });  // also when nobody waits any longer
      for (waited = 0; serverErrorPopup().IsOpen() && !needed.isHere(); co_await nextFrame()) {
        waited += owner->clock().unscaledDelta;
        if (waited < pause || !needed.tryAgain || !needed.hasFailed || !needed.hasFailed()) continue;
        needed.tryAgain();
        waited = 0;
      }
      if (needed.isHere()) co_return;
      busy = requestDarkenator().hold();
      if (needed.tryAgain) needed.tryAgain();
      waited = 0;
    }
    co_await nextFrame();
  }
}
}  // namespace online
