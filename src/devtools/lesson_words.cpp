// Somebody who has never seen the game.
#include "core/root/binder.h"
#include "data/config/app.h"
#include "engine/device/input.h"
#include "engine/device/screen.h"
#include "engine/loop/script.h"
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
[[maybe_unused]] const bool known = registerScriptWord("lessons", lessons);
}  // namespace
}  // namespace DevTools
