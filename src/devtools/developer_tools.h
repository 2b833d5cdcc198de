#pragma once
#include "core/root/context.h"
#include "engine/loop/script.h"
#include "engine/screens/controls.h"
#include "engine/screens/text.h"

// What those who make the game have at hand while it runs. In a player's game there is none of it: it comes
// with `./play --cheats`.
namespace DevTools {
class DeveloperTools : public Component {
 public:
  Ref<SceneObject> Sheet, Cheats, Console;
  Ref<Text> Figures, Answer;
  Ref<TextField> Field;
  FIELDS(Sheet, Cheats, Console, Figures, Answer, Field)

  // The key < or F12 opens the console, the enter key carries out its line and closes it. The line stays, so
  // that it can be said again.
  void showConsole(bool);
  void say(std::string line);         // as if it had been typed
  void runInFight(std::string line);  // once all menus are closed

  void openCheats();
  CALLS(openCheats)
  COMPONENT(DeveloperTools)

 private:
  void created() override;
  void enabled() override;
  void lateUpdate() override;
  void onKey(Key);
  Routine<> focus();
  Routine<> carry(std::string line, bool closesMenus = false);

  Ref<Script> m_hand;
};

// A line of the game's plan. Nothing comes of it unless cheats are switched on.
void makeDeveloperTools(App::Context&);
}  // namespace DevTools
