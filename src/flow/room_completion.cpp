// A district is won.
#include "flow/staging.h"
#include "flow/transition_system.h"
#include "logic/commands/ask.h"
#include "logic/commands/execute.h"
#include "logic/commands/online.h"
#include "logic/player/prestige.h"
#include "online/game/online_service_manager.h"

namespace PlayerView {
using namespace GameLogic;

namespace {
// The server keeps how far the player has come, and the city's gifts for it. The fight waits for it only
// behind the overlay, which comes when it takes longer. It hears of it before any save can say that the
// player is in the next district, or it would count that one. The profile follows at once: who is cut off
// before that meets the boss again.
std::function<bool()> tellServer() {
  if (player().squad.BerserkActive) return [] { return true; };
  const auto told = GameLogic::tellServer(online::requests::CompleteFloor{});
  execute(CmdSavePlayerDataToOnlineStorage());
  return [told] { return told.IsComplete(); };
}
}  // namespace

Routine<> TransitionSystem::roomCompletionRoutine() { return leaveDistrict(tellServer()); }

Routine<> TransitionSystem::leaveDistrict(std::function<bool()> isTold) {
  UpgradeDistrictMilestone(player());
  co_await behindOverlay(std::move(isTold));
  if (player().squad.BerserkActive) {
    co_await berserkFloorTransitionRoutine();
  } else {
    enqueueCriticalTransition(districtTransitionRoutine());
  }
  freePlace();
}
}  // namespace PlayerView
