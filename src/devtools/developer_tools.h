#pragma once
#include "core/root/context.h"
#include "engine/loop/script.h"
#include "engine/screens/controls.h"
#include "engine/screens/text.h"

// The console, the cheat menu and sheets with figures, for developers. They exist only with `./play --cheats`
// or `./play --test-scene`.
namespace DevTools {
class DeveloperTools : public Component {
 public:
  Ref<SceneObject> Sheet, Cheats, Console;
  Ref<Text> Figures, Answer;
  Ref<TextField> Field;
  FIELDS(Sheet, Cheats, Console, Figures, Answer, Field)

  // Opens or closes the console, as the key < or F12 does. The enter key runs the typed line and closes the
  // console. The line stays there, so that it can be run again.
  void showConsole(bool);
  void runLine(std::string line);           // runs this line as if it had been typed into the console
  void closeMenusAndRun(std::string line);  // closes all menus, and then runs this line

  void openCheats();
  CALLS(openCheats)
  COMPONENT(DeveloperTools)

 private:
  void created() override;
  void enabled() override;
  void lateUpdate() override;
  void onKey(Key);
  Routine<> focusField();
  Routine<> runLineAndShowResult(std::string line, bool closesMenus = false);

  Ref<Script> m_hand;
};

// Creates the developers' tools if the console or the cheat menu is switched on. The option `--cheats`
// switches on both.
void makeDeveloperTools(App::Context&);
}  // namespace DevTools
