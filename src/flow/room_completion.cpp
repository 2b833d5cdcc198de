// A district is won.
#include "flow/staging.h"
#include "flow/transition_system.h"
#include "logic/commands/execute.h"
#include "logic/commands/online.h"
#include "logic/player/prestige.h"
#include "online/game/online_service_manager.h"
#include "online/server_error_popup.h"

namespace PlayerView {
using namespace GameLogic;

namespace {
// The server keeps how far the player has come, and the city's gifts for it. The fight waits for it only
// behind the overlay, which comes when it takes longer. The profile follows at once: who is cut off before
// that meets the boss again.
Routine<> tellServer(Ref<Component> owner) {
  const auto server = GameLogic::Binder::OnlineServiceManager;
  if (!server) co_return;
  const auto told = server->server.Send(online::requests::CompleteFloor{});
  execute(CmdSavePlayerDataToOnlineStorage());
  co_await online::behindOverlay(owner, [told] { return told.IsComplete(); });
}
}  // namespace

Routine<> TransitionSystem::roomCompletionRoutine() {
  UpgradeDistrictMilestone(player());
  if (!player().squad.BerserkActive) co_await tellServer(this);
  if (player().squad.BerserkActive) {
    co_await berserkFloorTransitionRoutine();
  } else {
    enqueueCriticalTransition(districtTransitionRoutine());
  }
  freePlace();
}
}  // namespace PlayerView
