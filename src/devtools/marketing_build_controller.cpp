// Commands that help to make pictures and films of the fight, for example for the game's page in the store.
#include "devtools/marketing_build_controller.h"

#include <algorithm>
#include <filesystem>
#include <limits>
#include <optional>
#include <stdexcept>

#include "devtools/cheat_console.h"
#include "devtools/commands.h"
#include "engine/formats/dates.h"
#include "engine/loop/script.h"
#include "engine/scene/scene.h"
#include "engine/screens/canvas.h"
#include "engine/system/files.h"
#include "engine/system/log.h"
#include "fight/phases/time_system.h"
#include "player/binder.h"
#include "ui/menus/menu_system.h"
#include "view/binder.h"

namespace DebugView {
namespace {
Switch s_bare;

// Hides everything over the fight, except the console, as long as an object of this class exists.
class Bareness {
 public:
  Bareness() {
    for (Canvas* canvas : enabledCanvasesFromBack()) {
      // Keep the console visible, or no further command could be typed.
      if (canvas->object().findHere<CheatConsole>()) continue;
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

Routine<> hideUiFor(double seconds) {
  const Bareness bare;
  co_await unscaledSeconds(seconds);
}

// The command "bare" hides everything over the fight until the command is repeated; "bare 20" only for 20 s.
Routine<> toggleUi(Ref<Script>, ScriptLine line) {
  static RoutineHandle stays;
  if (stays.running()) {
    stays.stop();
    co_return;
  }
  constexpr double forEver = std::numeric_limits<double>::infinity();
  const double wanted = line.words.size() > 1 ? line.numberAt(1, "seconds") : forEver;
  const auto menus = PlayerView::Binder::System<PlayerView::MenuSystem>;
  co_await menus->instantCloseAllMenus();
  menus->start(stays, hideUiFor(wanted));
}

// The command "shot" saves a picture in the folder screenshots; "shot bare" hides menus and HUD first.
Routine<> shot(Ref<Script>, ScriptLine line) {
  if (!takePicture) throw std::runtime_error("pictures need a window: start the game without --headless");
  std::optional<Bareness> bare;
  if (line.words.size() > 1 && !MarketingBuildController::UiHidden()) bare.emplace();
  const auto folder = homeFolder() / "screenshots";
  std::filesystem::create_directories(folder);
  const std::string now = formatDate(localDate(systemTime()), "yyyyMMdd_HHmmssffff");
  const auto file = folder / ("screenshot_" + now + ".png");
  co_await frameEnd();
  takePicture(file);
  logInfo("Screenshot saved at " + file.string());
}

// Halves the speed of the game. If it is already a sixteenth, makes it normal again.
void cycleCheatTimescale(const ScriptLine&) {
  constexpr double steps[] = {1, 0.5, 0.25, 0.125, 0.0625};
  const auto& time = GameLogic::Binder::TimeSystem;
  const auto now = std::ranges::find(steps, time->clock().scale);
  const size_t index = now == std::end(steps) ? 0 : size_t(now - steps);
  time->speedCheat(steps[(index + 1) % std::size(steps)]);
}

[[maybe_unused]] const bool registeredAtStart =
    addCommands({{"bare", "[SECONDS]", "hides everything over the fight, for so long or until it is repeated",
                  toggleUi},
                 {"shot", "[bare]",
                  "saves a picture in the folder screenshots; with 'bare', of the fight alone", shot}}) &&
    addRefusableCommands({{"slower", "", "halves the speed of the game; after a sixteenth it is normal again",
                           cycleCheatTimescale}});
}  // namespace

bool MarketingBuildController::UiHidden() { return s_bare.on(); }
}  // namespace DebugView
