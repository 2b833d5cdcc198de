#pragma once
#include "core/root/context.h"
#include "engine/loop/script.h"
#include "engine/screens/controls.h"
#include "engine/screens/smart_text.h"

namespace DebugView {
// The console, the button that opens the cheat menu, and figures above the fight. This component exists only
// with `./play --cheats` or `--test-scene`.
class CheatConsole : public Component {
 public:
  Ref<SceneObject> Sheet, Cheats, Console;
  Ref<SmartText> Figures, Answer;
  Ref<TextField> Field;
  FIELDS(Sheet, Cheats, Console, Figures, Answer, Field)

  // Opens or closes the console.
  void showConsole(bool);
  void runLine(std::string line);           // runs this line as if it had been typed into the console
  void closeMenusAndRun(std::string line);  // closes all menus, and then runs this line

  void openCheats();
  CALLS(openCheats)
  COMPONENT(CheatConsole)

 private:
  void created() override;
  void enabled() override;
  void lateUpdate() override;
  void onKey(Key);
  Routine<> focusField();
  Routine<> runLineAndShowResult(std::string line, bool closesMenus = false);

  Ref<Script> m_hand;
};

// Creates the developers' tools if the console or the cheat menu is on, as with the option `--cheats`.
void makeCheatConsoleIfEnabled(App::Context&);
}  // namespace DebugView
