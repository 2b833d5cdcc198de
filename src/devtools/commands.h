#pragma once
#include "engine/fields/fields.h"
#include "engine/loop/commands.h"

// What a player's finger can do, without the finger: scripts, the console and cheats say it by name.
//   level dino           fails the script if nothing comes of it
//   cannot summon dino   fails it if something does
//   try summon dino      traces what the player has before and after, whatever comes of it
//   begin level dino     goes on without waiting for it
namespace DevTools {
struct Deed {
  std::string_view name, words, help;  // as of any Command
  Routine<bool> (*run)(ScriptLine);    // the line begins with its name; false: the game refuses
};
bool addDeeds(std::initializer_list<Deed>);

// What somebody types while the game runs, or a cheat says for him. Gives what has come of it, in words; what
// fails harms nobody.
struct Outcome {
  bool done = false;
  std::string text;
};
Routine<Outcome> runConsoleLine(Ref<Script> hand, std::string line);

// A member by its name or number. The first letter may be small: gain coin 5.
int memberAt(const ScriptLine&, size_t index, const char* what, const EnumNames&);
template <class E>
E memberAt(const ScriptLine& line, size_t index, const char* what) {
  return static_cast<E>(memberAt(line, index, what, namesOf(E{})));
}
int wholeAt(const ScriptLine&, size_t index, const char* what);
}  // namespace DevTools
