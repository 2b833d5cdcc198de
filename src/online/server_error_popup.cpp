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
Switch& fightGoesOn() {
  static Switch fight;
  return fight;
}

Routine<> waitFor(Ref<Component> owner, Needed needed) {
  Token busy;
  for (double waited = 0; !needed.isHere(); waited += owner->clock().unscaledDelta) {
    if (waited > needed.patience || (needed.hasFailed && needed.hasFailed())) {
      busy.release();
      serverErrorPopup().Show(needed.otherwise);
      const Token closed([] { serverErrorPopup().Retry(); });  // also when nobody waits any longer
      co_await until([] { return !serverErrorPopup().IsOpen(); });
      if (needed.isHere()) co_return;
      busy = requestDarkenator().hold();
      if (needed.tryAgain) needed.tryAgain();
      waited = 0;
    }
    co_await nextFrame();
  }
}

Routine<> behindOverlay(Ref<Component> owner, std::function<bool()> isComplete) {
  constexpr double unnoticed = 1;  // seconds of real time
  for (double waited = 0; waited < unnoticed; waited += owner->clock().unscaledDelta) {
    if (isComplete()) co_return;
    co_await nextFrame();
  }
  const Token busy = requestDarkenator().hold();
  co_await until(isComplete);
}
}  // namespace online
