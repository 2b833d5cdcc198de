// Pictures and films for the store's page: the fight alone, as slowly as one likes.
#include <ctime>
#include <filesystem>
#include <limits>
#include <optional>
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
Switch s_bare;

// Nothing lies over the fight as long as there is one.
class Bareness {
 public:
  Bareness() {
    for (Canvas* canvas : canvases()) {
      if (canvas->object().find<DeveloperTools>()) continue;  // or nobody could type any more
      canvas->setEnabled(false);
      m_hidden.push_back(canvas);
    }
  }
  ~Bareness() {
    for (auto& canvas : m_hidden) {
      if (canvas) canvas->setEnabled(true);
    }
  }

 private:
  std::vector<Ref<Canvas>> m_hidden;
  Token m_isTold = s_bare.hold();
};

Routine<> stayBare(double seconds) {
  const Bareness bare;
  co_await unscaledSeconds(seconds);
}

// "bare 20" comes to its end by itself: there is no button to tap meanwhile. Both end when the game begins
// anew.
Routine<> bare(Ref<Script>, ScriptLine line) {
  static RoutineHandle stays;
  if (stays.running()) {
    stays.stop();
    co_return;
  }
  constexpr double forEver = std::numeric_limits<double>::infinity();
  const double wanted = line.words.size() > 1 ? line.numberAt(1, "seconds") : forEver;
  const auto menus = PlayerView::Binder::System<PlayerView::MenuSystem>;
  co_await menus->instantCloseAllMenus();
  menus->start(stays, stayBare(wanted));
}

// Into the folder screenshots/ of this home, named by the moment. "shot bare" is for the store's page.
Routine<> shot(Ref<Script>, ScriptLine line) {
  if (!takePicture) throw std::runtime_error("without a window there is no picture");
  std::optional<Bareness> bare;
  if (line.words.size() > 1 && !isUiHidden()) bare.emplace();
  const auto folder = homeFolder() / "screenshots";
  std::filesystem::create_directories(folder);
  const auto now = localDate(double(std::time(nullptr)));
  const auto file = folder / ("screenshot_" + formatDate(now, "yyyyMMdd_HHmmss") + ".png");
  co_await frameEnd();
  takePicture(file);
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

[[maybe_unused]] const bool registeredAtStart =
    addCommands(
        {{"bare", "[SECONDS]", "nothing lies over the fight, so long or until it is said once more", bare},
         {"shot", "[bare]", "saves what is on the screen into the folder screenshots, or the fight alone",
          shot}}) &&
    addDeeds({{"slower", "", "half as fast, down to a sixteenth, and then as in life", slower}});
}  // namespace

bool isUiHidden() { return s_bare.on(); }
}  // namespace DevTools
