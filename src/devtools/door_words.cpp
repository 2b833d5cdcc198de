// The command "doors": finds out what each button opens.
#include "devtools/screen_walk.h"
#include "devtools/tap_bot.h"
#include "engine/loop/script.h"
#include "engine/loop/trace.h"
#include "engine/screens/touch_input.h"
#include "ui/menus/menu.h"
#include "ui/menus/menu_system.h"
#include "view/binder.h"

namespace DebugView {
using namespace PlayerView;

namespace {
Ref<SceneObject> controlWithPath(const std::string& path) {
  for (const auto& one : tappableControls()) {
    if (one && pathBelowCanvas(*one) == path) return one;
  }
  return {};
}

Routine<> traceWhatControlsOpen(Ref<Script> script, ScriptLine line) {
  const std::vector<std::string> way(line.words.begin() + 1, line.words.end());
  co_await goToScreen(script, way);
  std::vector<std::string> places;
  for (const auto& one : tappableControls()) places.push_back(pathBelowCanvas(*one));
  const auto menus = PlayerView::Binder::System<MenuSystem>;
  for (auto& place : places) {
    co_await goToScreen(script, way);
    const auto control = controlWithPath(place);
    // The control may have disappeared since `places` was filled.
    if (!control) continue;
    const Ref<Menu> before = menus->topmostActiveMenu();
    const std::string said = before ? wordsOn(before->object()) : "";
    co_await tapAt(pixelsOf(*control).centre());
    const Ref<Menu> after = menus->topmostActiveMenu();
    std::string says = after ? wordsOn(after->object()) : "";
    const bool isSame = after == before && says == said;
    trace("Door", {{"behind", way.empty() ? "" : way.back()},
                   {"control", place},
                   {"opens", after ? after->object().name : ""},
                   {"new", !isSame},
                   {"says", isSame ? "" : says}});
  }
  co_await goToScreen(script, {});
}

[[maybe_unused]] const bool registeredAtStart = addCommands(
    {{"doors", "[WAY]", "goes this way from the fight, and writes to the trace what each control there opens",
      traceWhatControlsOpen}});
}  // namespace
}  // namespace DebugView
