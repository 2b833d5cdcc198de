#pragma once
#include <variant>

#include "engine/fields/fields.h"
#include "engine/loop/commands.h"

// Commands that change what the player owns or does, as his taps would, or as cheats. The game can refuse
// them. Scripts, the console and the cheat menu use them:
//   level dino           fails the script if the game refuses
//   cannot summon dino   fails the script unless the game refuses
//   try summon dino      writes to the trace what the player has before and after; the game may refuse
//   begin level dino     does not wait for the result
namespace DebugView {
struct RefusableCommand {
  // The command's name, its parameters such as "MONSTER [TIER]", and what it does, in one line.
  std::string_view name, words, help;
  // Runs the command; word 0 of the line is its name. Returns false if the game refuses the command.
  std::variant<void (*)(const ScriptLine&), bool (*)(const ScriptLine&), Routine<bool> (*)(ScriptLine)> run;
};
bool addRefusableCommands(std::initializer_list<RefusableCommand>);

// The result of a command from the console or the cheat menu. If the command throws, `text` has the error.
struct Outcome {
  bool done = false;
  std::string text;
};
Routine<Outcome> runConsoleLine(Ref<Script> hand, std::string line);

// Reads a word of a command as an enum value, by name or number. The name may begin with a small letter.
int enumValueAt(const ScriptLine&, size_t index, const char* what, const EnumNames&);
template <class E>
E enumValueAt(const ScriptLine& line, size_t index, const char* what) {
  return static_cast<E>(enumValueAt(line, index, what, namesOf(E{})));
}
int wholeNumberAt(const ScriptLine&, size_t index, const char* what);
}  // namespace DebugView
