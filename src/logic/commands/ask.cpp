#include "logic/commands/ask.h"

#include "logic/binder.h"
#include "online/game/online_service_manager.h"
#include "online/server_error_popup.h"

namespace GameLogic {
void sendToServer(online::Question question, online::SendOptions options) {
  if (Binder::OnlineServiceManager)
    Binder::OnlineServiceManager->server.send(std::move(question), std::move(options));
  else
    question.end(false);
}

Routine<> behindOverlay(std::function<bool()> isComplete) {
  return online::behindOverlay(Binder::CommandProcessor, std::move(isComplete));
}
}  // namespace GameLogic
