#pragma once
#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/ref.h"
#include "engine/scene/routine.h"

class Script;

// What somebody has written: "tap PlayButton", "wait 2", "gain Coin 500".
struct ScriptLine {
  int number;
  std::vector<std::string> words;  // the first is the command

  const std::string& word(size_t index, const char* what) const;  // fails with what is missing
  double numberAt(size_t index, const char* what) const;
};

// All that developers can say, in one table: a line of a script, of the console, behind a button of the cheat
// menu. `help` prints it.
struct Command {
  std::string_view name;                        // "drag"
  std::string_view words;                       // that follow it: "PLACE to PLACE [SECONDS]"
  std::string_view help;                        // what it does, in a line
  Routine<> (*play)(Ref<Script>, ScriptLine);   // its end is the line's end; what it throws fails the line
  Routine<bool> (*deed)(ScriptLine) = nullptr;  // what a player's finger could ask for: false if the game
                                                // refuses it
};
// Each room adds its own: const bool known = addCommands({{"network", "on|off", "…", network}});
bool addCommands(std::initializer_list<Command>);
const Command& commandNamed(std::string_view);  // fails, and says which name comes near
// Those with this word in their name or help, a line each.
std::string helpAbout(std::string_view word = {});
