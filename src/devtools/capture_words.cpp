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

void hide() {
  for (Canvas* canvas : canvases()) {
    if (canvas->object().find<DeveloperTools>()) continue;  // or nobody could type any more
    canvas->setEnabled(false);
    s_hidden.push_back(canvas);
  }
}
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
  hide();
  if (line.words.size() > 1) script->scene().routines.start(showAfter(line.numberAt(1, "seconds")));
}

// Into the folder screenshots/ of this home, named by the moment. "shot bare" is for the store's page.
Routine<> shot(Ref<Script>, ScriptLine line) {
  if (!takePicture) throw std::runtime_error("without a window there is no picture");
  const bool hides = line.words.size() > 1 && !isBare();
  if (hides) hide();
  const auto folder = homeFolder() / "screenshots";
  std::filesystem::create_directories(folder);
  const auto now = localDate(double(std::time(nullptr)));
  const auto file = folder / ("screenshot_" + formatDate(now, "yyyyMMdd_HHmmss") + ".png");
  co_await frameEnd();
  takePicture(file);
  if (hides) showAgain();
  logInfo("Screenshot saved at " + file.string());
}

// Each time half as fast, and after the slowest as in life.
Routine<bool> slower(ScriptLine) {
  constexpr double slowest = 0.0625;
  static double now = 1;
  now = now <= slowest ? 1 : now / 2;
  GameLogic::Binder::TimeSystem->speedCheat(now);
  co_return true;
}

[[maybe_unused]] const bool known = addCommands(
    {{"bare", "[SECONDS]", "nothing lies over the fight, so long or until it is said once more", bare},
     {"shot", "[bare]", "saves what is on the screen into the folder screenshots, or the fight alone",
      shot}});
[[maybe_unused]] const bool knownToo =
    addDeeds({{"slower", "", "half as fast, down to a sixteenth, and then as in life", slower}});
}  // namespace

bool isBare() { return !s_hidden.empty(); }
}  // namespace DevTools
