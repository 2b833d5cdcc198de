// Somebody who has never seen the game.
#include <csignal>
#include <stdexcept>

#include "core/root/binder.h"
#include "data/config/app.h"
#include "engine/device/input.h"
#include "engine/device/screen.h"
#include "engine/loop/script.h"
#include "engine/loop/trace.h"
#include "engine/screens/rect.h"
#include "tutorial/tutorial_system.h"
#include "ui/menus/menu_system.h"
#include "view/binder.h"

namespace DevTools {
namespace {
// "lessons on", as the first line of a script: without it, scripts know the game.
Routine<> lessons(Ref<Script>, ScriptLine line) {
  App::ConfigApp::CHEAT_SKIP_TUTORIALS = line.word(1, "on or off") != "on";
  co_return;
}

Routine<> die(std::string event, double seconds) {
  const int before = timesTraced(event);
  co_await until([event, before] { return timesTraced(event) > before; });
  co_await unscaledSeconds(seconds);
  std::raise(SIGKILL);
}
// "dies after TutorialEnded 2": the script goes on, until that is traced next. So many seconds later the
// program is gone, as if the player had thrown his phone against a wall.
Routine<> dies(Ref<Script> script, ScriptLine line) {
  if (line.word(1, "'after'") != "after") throw std::runtime_error("write: dies after EVENT SECONDS");
  script->start(die(line.word(2, "an event"), line.numberAt(3, "seconds")));
  co_return;
}

[[maybe_unused]] const bool known = registerScriptWord("lessons", lessons) && registerScriptWord("dies", dies);
}  // namespace
}  // namespace DevTools
