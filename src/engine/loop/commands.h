#pragma once
#include <functional>
#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/ref.h"
#include "engine/scene/routine.h"

class Script;

// A command with its parameters, such as "tap PlayButton" or "wait 2".
struct ScriptLine {
  int number;
  std::vector<std::string> words;  // the command's name and its parameters

  // Returns a word of the line, or throws an error that `what` is missing.
  const std::string& word(size_t index, const char* what) const;
  double numberAt(size_t index, const char* what) const;
};

// A command that developers use in scripts, the console and the cheat menu.
struct Command {
  std::string_view name;   // the command's name, such as "drag"
  std::string_view words;  // the command's parameters, such as "PLACE to PLACE [SECONDS]"
  std::string_view help;   // what the command does, in one line
  // Carries out the command, and throws if it fails.
  Routine<> (*play)(Ref<Script>, ScriptLine);
  // For actions that a player can do: returns false if the game refuses.
  std::function<Routine<bool>(ScriptLine)> deed = nullptr;
};
// Returns true, so that a global constant can be initialised with this call.
bool addCommands(std::initializer_list<Command>);
// Returns the command with this name; throws if there is none.
const Command& commandNamed(std::string_view);
// Returns a line of help for each command whose name or help contains `word`.
std::string helpAbout(std::string_view word = {});
