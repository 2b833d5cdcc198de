// The command "killed in REVIVAL 1.5" kills the program 1.5 s after the phase REVIVAL begins, as a phone
// closes an app by force.
#include "data/enums/resource_type.h"
#include "devtools/commands.h"
#include "engine/loop/script.h"
#include "engine/loop/trace.h"
#include "fight/dungeon/active_dungeon.h"
#include "online/game/online_service_manager.h"
#include "player/binder.h"
#include "player/events/gameplay_events.h"
#include "player/profile/player.h"

namespace DebugView {
using namespace GameLogic;
using data::ResourceType;

namespace {
// Writes to the trace what the player owns, and what the server had stored for him at the login.
void tracePlayerState(std::string_view event) {
  const Player& player = GameLogic::player();
  const auto& kept = GameLogic::Binder::OnlineServiceManager->LoginAnswer().PlayerData;
  const auto has = [&](ResourceType type) { return player.wallet.getResourceAmount(type); };
  trace(event, {{"district", player.progress.getCurrentFloor()},
                {"coins", has(ResourceType::Coin)},
                {"gems", has(ResourceType::Diamond)},
                {"tokens", has(ResourceType::PrestigeCurrency)},
                {"energy", has(ResourceType::Perk)},
                {"prestiges", player.progress.PrestigeLevel},
                {"keptDistrict", kept.Progress.CurrentFloor - 1},
                {"keptCoins", kept.Wallet.SoftCurrency},
                {"earnedAway", player.shop.UnshownEarnings.PassiveCoinReward}});
}

Routine<> killProgramAfterPhaseBegins(GameplayState phase, double delay) {
  const auto begins = next(gameplayEvents().GameplayStateChanged,
                           [phase](GameplayState, GameplayState now) { return now == phase; });
  co_await next(gameplayEvents().GameplayStarted);
  tracePlayerState("ComesBack");
  co_await begins;
  co_await unscaledSeconds(delay);
  tracePlayerState("Killed");
  killProgram();
}

Routine<> killProgramInPhase(Ref<Script> script, ScriptLine line) {
  if (line.word(1, "'in'") != "in") throw std::runtime_error("write: killed in PHASE SECONDS");
  const auto phase = enumValueAt<GameplayState>(line, 2, "a phase of the run");
  script->start(killProgramAfterPhaseBegins(phase, line.numberAt(3, "seconds")));
  co_return;
}

[[maybe_unused]] const bool registeredAtStart = addCommands(
    {{"killed", "in PHASE SECONDS", "kills the program so many seconds after the run next enters this phase",
      killProgramInPhase}});
}  // namespace
}  // namespace DebugView
