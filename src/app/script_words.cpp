#include "core/root/binder.h"
#include "engine/device/application.h"
#include "engine/loop/loop.h"
#include "engine/loop/script.h"
#include "engine/loop/trace.h"
#include "engine/picture/picture.h"
#include "engine/scene/scene.h"
#include "fight/commands/hunts.h"
#include "online/game/online_service_manager.h"
#include "platform/device/notifications.h"
#include "player/binder.h"
#include "player/commands/deal.h"
#include "player/commands/execute.h"

namespace App {
namespace {
Routine<> switchMode(Ref<Script>, ScriptLine line) {
  // Wait until the current purchase has succeeded or failed: a player could not tap earlier, either.
  co_await until([] { return !GameLogic::isPurchaseRunning(); });
  if (line.word(1, "hunt or city") != "hunt") {
    co_await GameLogic::execute(GameLogic::CmdSwitchToStory());
    co_return;
  }
  const auto joined = GameLogic::execute(GameLogic::CmdSwitchToBossHunt());
  co_await joined;
  if (!joined.Data())
    throw std::runtime_error("no hunt runs, or it is closed; 'clock +2d' leads to the next one");
}

// The script word "reset" restarts the game inside the program; "reset 20" does so twenty times.
Routine<> restartGame(Ref<Script> script, ScriptLine line) {
  for (double left = line.words.size() > 1 ? line.numberAt(1, "times") : 1; left > 0; --left) {
    const auto isUp = next(Binder::EventBus.OnBootFlowComplete);
    Binder::EventBus.HardReset(GameLoadType::InitGame);
    co_await isUp;
    // Trace how many objects and routines exist. If these numbers grow with each restart, restarts leave old
    // objects or routines behind.
    trace("Reset",
          {{"objects", SceneObject::countAll()}, {"routines", int(script->scene().routines.size())}});
  }
}

Routine<> moveToBackground(Ref<Script> script, ScriptLine line) {
  const double seconds = line.numberAt(1, "seconds");
  // Pretend that something is being saved, so that frames, and with them this script, run in the background.
  const Token frames = application().unfinishedSaves.hold();
  double& now = script->scene().clock.utc;
  const double back = now + seconds;
  application().paused(true);
  const auto isOnItsWay = [] {
    const auto& servers = GameLogic::Binder::OnlineServiceManager;
    return servers && !servers->server.idle();
  };
  // Wait 1 to 5 seconds for the answers to requests that the game has sent when it went into the background.
  const Clock& clock = script->clock();
  const auto lies = [&clock, since = clock.unscaledTime] { return clock.unscaledTime - since + 1e-6; };
  while (lies() < 1 || (lies() < 5 && isOnItsWay())) co_await nextFrame();
  const double ahead = std::max(0.0, back - now);
  calendarOffset() += ahead;
  now += ahead;
  application().paused(false);
}

// The script word "opened" opens a link, as if the player had tapped a notification.
Routine<> openLink(Ref<Script>, ScriptLine line) {
  platform::openedLink().open(line.word(1, "an address"));
  co_return;
}

Routine<> stopDrawing(Ref<Script> script, ScriptLine) {
  if (const auto picture = script->scene().root().findHere<Picture>()) picture->setEnabled(false);
  co_return;
}

[[maybe_unused]] const bool registeredAtStart = addHarmlessCommands(
    {{"reset", "[TIMES]",
      "tears the game down, goes on when it is up again, and writes to the trace how much there is",
      restartGame},
     {"switch", "hunt|city", "the player joins the boss hunt that runs, or leaves it", switchMode},
     {"away", "SECONDS", "the game is in the background for so long", moveToBackground},
     {"opened", "ADDRESS", "the player has tapped a notification that leads there", openLink},
     {"unwatched", "", "draws only the pictures that the script saves, and so plays many times faster",
      stopDrawing}});
}  // namespace
}  // namespace App
