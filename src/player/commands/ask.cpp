#include "player/commands/ask.h"

#include "online/game/online_service_manager.h"
#include "online/server_error_popup.h"
#include "player/binder.h"
#include "player/commands/execute.h"
#include "player/fight_link.h"

namespace GameLogic {
void sendToServer(online::UntypedRequest question, online::SendOptions options) {
  if (Binder::OnlineServiceManager)
    Binder::OnlineServiceManager->server.send(std::move(question), std::move(options));
  else
    question.end(false);
}

namespace {
// Holds the fight and shows the busy overlay until this routine is stopped. Waits a moment first, unless the
// overlay is already visible.
Routine<> showBusyOverlayAfterDelay() {
  constexpr double delay = 1;  // seconds of waiting before the busy overlay appears
  if (!online::busyOverlay().on()) co_await unscaledSeconds(delay);
  const Token fightWaits = fightLink().hold(), busy = online::busyOverlay().hold();
  co_await until([] { return false; });
}
Token showOverlayIfSlow() {
  return Token([overlay = execute(showBusyOverlayAfterDelay())]() mutable { overlay.stop(); });
}
}  // namespace

Token holdFightWithOverlay() {
  const auto fight = std::make_shared<Token>(fightLink().hold()),
             overlay = std::make_shared<Token>(showOverlayIfSlow());
  return Token([fight, overlay] {
    overlay->release();
    fight->release();
  });
}

Routine<> WaitForRequestIfLong(std::function<bool()> isComplete) {
  if (isComplete()) co_return;
  const Token overlay = showOverlayIfSlow();
  co_await until(std::move(isComplete));
}
}  // namespace GameLogic
