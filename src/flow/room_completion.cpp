// What happens after the player has won a district.
#include "flow/staging.h"
#include "flow/transition_system.h"
#include "online/game/online_service_manager.h"
#include "player/commands/ask.h"
#include "player/commands/execute.h"
#include "player/commands/save.h"
#include "player/prestige/prestige_utils.h"

namespace PlayerView {
using namespace GameLogic;

namespace {
// Reports the victory to the server. The returned function returns false while the game has to wait for the
// answer.
std::function<bool()> reportVictory() {
  const auto told = GameLogic::sendInBackground(online::requests::CompleteFloor{});
  // Save the next district only after the request CompleteFloor: at this request, the server counts the last
  // saved district as won.
  execute(CmdSavePlayerDataToOnlineStorage());
  return [told] { return told.IsComplete(); };
}
}  // namespace

Routine<> TransitionSystem::roomCompletionRoutine() {
  PrestigeUtils::UpgradeDistrictMilestone(player());
  // The districts of a frenzy are reported to the server together, when the frenzy ends.
  if (!player().squad.BerserkActive) co_await WaitForRequestIfLong(reportVictory());
  co_await (player().squad.BerserkActive ? berserkFloorTransitionRoutine() : districtTransitionRoutine());
}
}  // namespace PlayerView
