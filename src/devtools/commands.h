#pragma once
#include <variant>

#include "engine/fields/fields.h"
#include "engine/loop/commands.h"

// Commands that act for the player, in scripts, the console and the cheat menu.
namespace DevTools {
struct Deed {
  std::string_view name, words, help;  // `words` are its parameters, such as "MONSTER [TIER]"
  // Runs the command; returns false if the game refuses.
  std::variant<void (*)(const ScriptLine&), bool (*)(const ScriptLine&), Routine<bool> (*)(ScriptLine)> run;
};
bool addPlayerCommands(std::initializer_list<Deed>);

// The result of a command from the console or the cheat menu.
struct Outcome {
  bool done = false;
  std::string text;  // what to show, such as an error
};
Routine<Outcome> runConsoleLine(Ref<Script> hand, std::string line);

// Reads a word of a command as an enum value, by name or number.
int enumValueAt(const ScriptLine&, size_t index, const char* what, const EnumNames&);
template <class E>
E enumValueAt(const ScriptLine& line, size_t index, const char* what) {
  return static_cast<E>(enumValueAt(line, index, what, namesOf(E{})));
}
int wholeNumberAt(const ScriptLine&, size_t index, const char* what);
}  // namespace DevTools
