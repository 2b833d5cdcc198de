#pragma once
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
}  // namespace DevTools
