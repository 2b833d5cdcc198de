#include "devtools/cheat_console.h"

#include "data/config/app.h"
#include "data/enums/menu_type.h"
#include "devtools/commands.h"
#include "devtools/marketing_build_controller.h"
#include "devtools/sheets.h"
#include "engine/content/resources.h"
#include "engine/device/input.h"
#include "engine/scene/scene.h"
#include "engine/screens/rect.h"
#include "engine/system/log.h"
#include "player/binder.h"
#include "ui/menus/menu_system.h"
#include "ui/openings/opening.h"
#include "view/binder.h"

namespace DebugView {
DEFINE_COMPONENT(CheatConsole)

using namespace App::ConfigApp;

void CheatConsole::created() {
  m_hand = object().add<Script>();
  Cheats->setActive(CHEAT_POPUP_ENABLED);
}

void CheatConsole::enabled() { on(input().keyDown, &CheatConsole::onKey); }

void CheatConsole::onKey(Key key) {
  if (!CHEAT_CONSOLE_ENABLED) return;
  const bool shown = Console->active();
  const auto& menus = PlayerView::Binder::System<PlayerView::MenuSystem>;
  if (key == Key::F && !shown && !(menus && menus->IsInMenu())) runLine("shot bare");
  if (key == Key::Console) showConsole(!shown);
  if (key != Key::Enter) return;
  // The line stays in the field: the enter key runs it again, also while the console is closed.
  runLine(Field->text);
  showConsole(false);
}

void CheatConsole::showConsole(bool shown) {
  Console->setActive(shown);
  if (shown)
    start(focusField());
  else if (Field->hasFocus())
    Field->loseFocus();
}

// Waits for a frame, so that the character of the key that has opened the console is not written into it.
Routine<> CheatConsole::focusField() {
  co_await nextFrame();
  if (Console->active()) Field->focus();
}

void CheatConsole::runLine(std::string line) { start(runLineAndShowResult(std::move(line))); }
void CheatConsole::closeMenusAndRun(std::string line) { start(runLineAndShowResult(std::move(line), true)); }

// Runs a command of the developer console, such as "set Coin 500", and shows its result for 5 s.
Routine<> CheatConsole::runLineAndShowResult(std::string line, bool closesMenus) {
  if (closesMenus) co_await PlayerView::Binder::System<PlayerView::MenuSystem>->waitAndCloseAllMenus();
  const Outcome outcome = co_await runConsoleLine(m_hand, std::move(line));
  if (outcome.text.empty()) co_return;
  logInfo(outcome.text);
  Answer->text = outcome.text;
  co_await unscaledSeconds(5);
  Answer->text = "";
}

void CheatConsole::openCheats() {
  PlayerView::openAbove({data::MenuType::StackedPopupMenu, data::MenuContentType::CheatPopupContent});
}

void CheatConsole::lateUpdate() {
  const auto& menus = PlayerView::Binder::System<PlayerView::MenuSystem>;
  const bool isCovered = menus && menus->IsInMenu();
  const auto* open = GameLogic::Binder::GameState.Player ? shownDebugSheet() : nullptr;
  Cheats->setActive(CHEAT_POPUP_ENABLED && !isCovered && !MarketingBuildController::UiHidden());
  Sheet->setActive(open && !isCovered && !MarketingBuildController::UiHidden());
  if (!Sheet->active()) return;
  Figures->text = open->text();
  constexpr float edge = 30;
  // Anchor the debug sheet at its upper edge, so that it grows downwards with its text.
  Sheet->rect->pivot = {0.5f, 1};
  setSize(*Sheet, {sizeOf(*Sheet).x, Figures->sizeWithoutWrapping().y + edge});
}

void makeCheatConsoleIfEnabled(App::Context& context) {
  if (!CHEAT_CONSOLE_ENABLED && !CHEAT_POPUP_ENABLED) return;
  constexpr auto tools = "Prefabs/UI/Developer/Tools";
  SceneObject* made = resources().instantiate(tools, context.object());
  if (!made) throw std::runtime_error(std::string("there is no template ") + tools);
  PlayerView::Binder::System<CheatConsole> = made->findHere<CheatConsole>();
}
}  // namespace DebugView
