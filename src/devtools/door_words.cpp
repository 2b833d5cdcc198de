// The command "doors": finds out what each button opens.
#include <algorithm>
#include <stdexcept>

#include "devtools/tap_bot.h"
#include "engine/device/input.h"
#include "engine/device/screen.h"
#include "engine/loop/script.h"
#include "engine/loop/trace.h"
#include "engine/scene/scene.h"
#include "engine/screens/canvas.h"
#include "engine/screens/rect.h"
#include "engine/screens/text.h"
#include "ui/menus/menu.h"
#include "ui/menus/menu_system.h"
#include "view/binder.h"

namespace DevTools {
using namespace PlayerView;

namespace {
constexpr double untilOpen = 1.2;  // real seconds to wait after a tap, so that a menu can open

std::string placeOf(const SceneObject& control) {
  std::string place = control.name;
  for (const SceneObject* o = control.parent(); o && !o->find<Canvas>(); o = o->parent())
    place = o->name + "/" + place;
  return place;
}

std::string wordsOn(SceneObject& screen) {
  std::string words;
  for (const auto& text : screen.findAllBelow<Text>()) {
    if (!text->text.empty() && text->canvas() && text->canvas()->shown())
      words += (words.empty() ? "" : " | ") + text->text;
  }
  return words;
}

Routine<> tapAt(Vector2 place) {
  input().pressed(place);
  co_await nextFrame();
  co_await nextFrame();
  input().released(place);
  co_await unscaledSeconds(untilOpen);
  co_await PlayerView::Binder::System<MenuSystem>->untilStill();
}

// Closes all menus, and taps the buttons with these names, one after the other.
Routine<> walk(Ref<Script> script, std::vector<std::string> way) {
  const auto menus = PlayerView::Binder::System<MenuSystem>;
  co_await menus->waitAndCloseAllMenus();
  co_await until([menus] { return !menus->IsInMenu() && !menus->InTransition(); });
  co_await unscaledSeconds(0.5);
  for (auto& name : way) {
    const auto place = findOnScreen(script->scene(), name);
    if (!place) throw std::runtime_error("there is no '" + name + "' on the screen");
    co_await tapAt(*place);
  }
}

Ref<SceneObject> controlNamed(const std::string& place) {
  for (const auto& one : allControls()) {
    if (one && placeOf(*one) == place) return one;
  }
  return {};
}

Routine<> doors(Ref<Script> script, ScriptLine line) {
  const std::vector<std::string> way(line.words.begin() + 1, line.words.end());
  co_await walk(script, way);
  std::vector<std::string> places;
  for (const auto& one : allControls()) places.push_back(placeOf(*one));
  const auto menus = PlayerView::Binder::System<MenuSystem>;
  for (auto& place : places) {
    co_await walk(script, way);
    const auto control = controlNamed(place);
    // The screen can show other controls now than when they were listed.
    if (!control) continue;
    const Ref<Menu> before = menus->topmostActiveMenu();
    const std::string said = before ? wordsOn(before->object()) : "";
    const Vector2 at = viewportOf(*control).centre();
    co_await tapAt({at.x * float(screen().width), at.y * float(screen().height)});
    const Ref<Menu> after = menus->topmostActiveMenu();
    std::string says = after ? wordsOn(after->object()) : "";
    const bool isSame = after == before && says == said;
    trace("Door", {{"behind", way.empty() ? "" : way.back()},
                   {"control", place},
                   {"opens", after ? after->object().name : ""},
                   {"new", !isSame},
                   {"says", isSame ? "" : says}});
  }
  co_await walk(script, {});
}

[[maybe_unused]] const bool registeredAtStart =
    addCommands({{"doors", "[WAY]",
                  "goes this way from the fight, taps each control there, and traces what it opens", doors}});
}  // namespace
}  // namespace DevTools
