#pragma once
#include <functional>
#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/ref.h"
#include "engine/scene/routine.h"

class Script;

// A command with its parameters, as scripts and the console write it: "tap PlayButton", "wait 2", "gain Coin
// 500".
struct ScriptLine {
  int number;
  std::vector<std::string> words;  // the command's name and its parameters

  // Returns the word at this index. If it is missing, throws an error which says that `what` is missing.
  const std::string& word(size_t index, const char* what) const;
  double numberAt(size_t index, const char* what) const;
};

// A command for developers, in scripts, the console or the cheat menu. `help` prints all commands.
struct Command {
  std::string_view name;   // the command's name, such as "drag"
  std::string_view words;  // the command's parameters, such as "PLACE to PLACE [SECONDS]"
  std::string_view help;   // what the command does, in one line
  // Carries out the command; the script waits until this ends. If this throws, the script line has failed.
  Routine<> (*play)(Ref<Script>, ScriptLine);
  // Carries out the command, and returns false if the game refuses. Only commands that the game can refuse
  // have this. Scripts can write `do`, `cannot`, `begin` or `try` before them.
  std::function<Routine<bool>(ScriptLine)> attempt = nullptr;
  bool isHarmless = false;  // set by addHarmlessCommands()
};
// Adds commands to the list of all commands. Each module adds its own when the program starts:
//   const bool known = addCommands({{"network", "on|off", "…", network}});
bool addCommands(std::initializer_list<Command>);
// Adds commands with which a script can do no more than a player with his phone. Only they work while
// `onlyHarmlessCommands` is true.
bool addHarmlessCommands(std::initializer_list<Command>);
inline bool onlyHarmlessCommands = false;  // true while the game plays on somebody else's server

// Returns the command with this name; if there is none, throws and suggests a similar one.
const Command& commandNamed(std::string_view);
// Carries out the line's command. Throws if it fails or is not allowed. Scripts, the console and the cheat
// menu all run their commands through this function.
Routine<> playCommand(Ref<Script>, ScriptLine);
// Returns the help for all commands that have `word` in their name or help, one on each line.
std::string helpOnCommandsWith(std::string_view word = {});
