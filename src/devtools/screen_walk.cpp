#include "devtools/screen_walk.h"

#include <stdexcept>

#include "engine/device/input.h"
#include "engine/loop/script.h"
#include "engine/scene/scene.h"
#include "engine/screens/canvas.h"
#include "engine/screens/smart_text.h"
#include "fight/commands/gameplay.h"
#include "ui/menus/menu_system.h"
#include "view/binder.h"

namespace DebugView {
using PlayerView::MenuSystem;

namespace {
constexpr double untilOpen = 1.2;  // real seconds to wait after a tap or a command, so that a menu can open
}

std::string pathBelowCanvas(const SceneObject& control) {
  std::string place = control.name;
  for (const SceneObject* o = control.parent(); o && !o->findHere<Canvas>(); o = o->parent())
    place = o->name + "/" + place;
  return place;
}

std::string wordsOn(SceneObject& screen) {
  std::string words;
  for (const auto& text : screen.findAllWithin<SmartText>()) {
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
  co_await PlayerView::Binder::System<MenuSystem>->untilNoTransition();
}

Routine<> goToScreen(Ref<Script> script, std::vector<std::string> way) {
  const auto menus = PlayerView::Binder::System<MenuSystem>;
  do {
    co_await menus->waitAndCloseAllMenus();
    co_await until([menus] { return !menus->IsInMenu() && !menus->InTransition(); });
    // The last tap may have claimed a present on the road. The fight is held until the server has answered,
    // and then a ceremony opens, even if the road has been closed meanwhile.
    co_await until([menus] { return menus->IsInMenu() || !GameLogic::isFightHeld(); });
    co_await unscaledSeconds(0.5);
  } while (menus->IsInMenu());
  for (size_t i = 0; i < way.size(); ++i) {
    const std::string& name = way[i];
    // Skip a button whose menu is still open, such as "More" in the fight: a tap would close it.
    if (i + 1 < way.size() && findOnScreen(script->scene(), way[i + 1])) continue;
    if (const size_t colon = name.find(':'); colon != name.npos) {
      co_await script->playLineOrQuit({0, {name.substr(0, colon), name.substr(colon + 1)}});
      co_await unscaledSeconds(untilOpen);
      co_await menus->untilNoTransition();
      continue;
    }
    const auto place = findOnScreen(script->scene(), name);
    if (!place) throw std::runtime_error("there is no '" + name + "' on the screen");
    co_await tapAt(*place);
  }
}
}  // namespace DebugView
