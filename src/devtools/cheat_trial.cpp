// The command "trycheats" changes each number in the cheat menu, and runs each cheat once. It fails if a
// number gets a wrong value, or if a cheat logs an error or stops the fight.
#include <mutex>

#include "core/root/binder.h"
#include "devtools/cheats.h"
#include "devtools/commands.h"
#include "engine/fields/numbers.h"
#include "engine/loop/script.h"
#include "engine/loop/trace.h"
#include "engine/scene/scene.h"
#include "engine/system/log.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/phases/time_system.h"
#include "flow/transition_system.h"
#include "player/binder.h"
#include "ui/menus/menu_system.h"
#include "view/binder.h"

namespace DebugView {
namespace {
constexpr double patience = 90;  // the most seconds to wait until a fight runs

bool isFightingWithoutTransition() {
  const auto& stage = PlayerView::Binder::System<PlayerView::TransitionSystem>;
  return GameLogic::Binder::GameState.Player && GameLogic::isFighting() && stage &&
         !stage->InCriticalTransition();
}

// Closes menus until the fight has run for 30 frames without one. Returns false after `patience` seconds.
Routine<bool> closeMenusUntilFight(Ref<Script> script) {
  const double ends = script->clock().unscaledTime + patience;
  for (int calm = 0; calm < 30;) {
    if (script->clock().unscaledTime > ends) co_return false;
    const auto& menus = PlayerView::Binder::System<PlayerView::MenuSystem>;
    if (menus && menus->IsInMenu() && !menus->InTransition()) menus->instantCloseAllMenus();
    calm = isFightingWithoutTransition() && !menus->IsInMenu() ? calm + 1 : 0;
    co_await nextFrame();
  }
  co_return true;
}

// Tests the command `set` with each number that the cheat menu can change. Throws if the test fails.
Routine<> trySetCommand(Ref<Script> script) {
  for (const Value& value : changeableValues()) {
    const auto& place = value.places.front();
    const double before = place.get(), wanted = before + 1;
    const std::string set = "set " + value.name + " ", of = " " + value.of;
    for (const auto& [amount, expected] :
         {std::pair(std::string("+1"), wanted), {numberText(before), before}}) {
      const Outcome outcome = co_await runConsoleLine(script, set + amount + of);
      const double now = std::floor(place.get());
      trace("Number", {{"name", value.name + of}, {"now", now}, {"outcome", outcome.text}});
      const bool isAtEnd = before >= place.most;
      if (!outcome.done || (std::abs(now - std::floor(expected)) > 1e-9 * std::abs(expected) && !isAtEnd))
        throw std::runtime_error(outcome.text + ", but " + value.name + " is " + numberText(now) + ", not " +
                                 numberText(expected));
    }
  }
}

Routine<> tryCheats(Ref<Script> script, ScriptLine) {
  const std::string noFight = "no fight has run for " + numberText(patience) + " seconds ";
  if (!co_await closeMenusUntilFight(script)) throw std::runtime_error(noFight + "after the start");
  {
    // Pause the game, as it is while the cheat menu is open.
    const Token still = GameLogic::Binder::TimeSystem->pause(GameLogic::PauseType::CheatMenu);
    co_await trySetCommand(script);
  }
  for (const Cheat& cheat : allCheats()) {
    const std::string line = cheat.line;
    if (line.empty()) continue;
    if (!co_await closeMenusUntilFight(script)) throw std::runtime_error(noFight + "before '" + line + "'");
    std::string trouble;
    const Token hears = listenToLog([&trouble](const LogLine& heard) {
      if (heard.severity == Severity::Error) trouble = heard.text;
    });
    const Outcome outcome = co_await runConsoleLine(script, line);
    co_await unscaledSeconds(1);
    trace("Cheat", {{"label", cheat.label}, {"done", outcome.done}, {"outcome", outcome.text}});
    if (!trouble.empty()) throw std::runtime_error("'" + line + "' logs an error: " + trouble);
  }
  if (!co_await closeMenusUntilFight(script)) throw std::runtime_error(noFight + "after the last cheat");
}

[[maybe_unused]] const bool registeredAtStart = addCommands(
    {{"trycheats", "", "runs each entry of the cheat menu once; fails if the fight does not go on after it",
      tryCheats}});
}  // namespace
}  // namespace DebugView
