// Pictures and films for the store's page: the fight alone, as slowly as one likes.
#include <ctime>
#include <filesystem>
#include <stdexcept>

#include "devtools/capture.h"
#include "devtools/commands.h"
#include "devtools/developer_tools.h"
#include "engine/formats/dates.h"
#include "engine/loop/script.h"
#include "engine/scene/scene.h"
#include "engine/screens/canvas.h"
#include "engine/system/files.h"
#include "engine/system/log.h"
#include "logic/binder.h"
#include "logic/time/time_system.h"
#include "ui/menus/menu_system.h"
#include "view/binder.h"

namespace DevTools {
namespace {
// Everything that lies over the fight.
std::vector<Ref<Canvas>> s_hidden;

void showAgain() {
  for (auto& canvas : std::exchange(s_hidden, {})) {
    if (canvas) canvas->setEnabled(true);
  }
}
Routine<> showAfter(double seconds) {
  co_await unscaledSeconds(seconds);
  showAgain();
}

// "bare 20" comes to its end by itself: there is no button to tap meanwhile.
Routine<> bare(Ref<Script> script, ScriptLine line) {
  if (isBare()) {
    showAgain();
    co_return;
  }
  co_await PlayerView::Binder::System<PlayerView::MenuSystem>->instantCloseAllMenus();
  for (Canvas* canvas : canvases()) {
    if (canvas->object().find<DeveloperTools>()) continue;  // or nobody could type any more
    canvas->setEnabled(false);
    s_hidden.push_back(canvas);
  }
  if (line.words.size() > 1) script->scene().routines.start(showAfter(line.numberAt(1, "seconds")));
}

// Into the folder screenshots/ of this home, named by the moment.
Routine<bool> shot(ScriptLine) {
  if (!takePicture) throw std::runtime_error("without a window there is no picture");
  const auto folder = homeFolder() / "screenshots";
  std::filesystem::create_directories(folder);
  const auto file = folder / ("screenshot_" +
                              formatDate(localDate(double(std::time(nullptr))), "yyyyMMdd_HHmmss") + ".png");
  co_await frameEnd();
  takePicture(file);
  logInfo("Screenshot saved at " + file.string());
  co_return true;
}

// Each time half as fast, and after the slowest as in life.
Routine<bool> slower(ScriptLine) {
  constexpr double slowest = 0.0625;
  static double now = 1;
  now = now <= slowest ? 1 : now / 2;
  GameLogic::Binder::TimeSystem->speedCheat(now);
  co_return true;
}

[[maybe_unused]] const bool isKnown = addCommands(
    {{"bare", "[SECONDS]", "nothing lies over the fight, so long or until it is said once more", bare}});
[[maybe_unused]] const bool known =
    addDeeds({{"shot", "", "saves what is on the screen into the folder screenshots", shot},
              {"slower", "", "half as fast, down to a sixteenth, and then as in life", slower}});
}  // namespace

bool isBare() { return !s_hidden.empty(); }
}  // namespace DevTools
