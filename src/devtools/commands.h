#pragma once
#include "engine/loop/script.h"

// Scripts run the game's commands by name:
//   do gain Diamond 500
//   do level dino        fails the script if nothing comes of it
//   cannot summon dino   fails it if something does
//   try summon dino      traces what the player has before and after, whatever comes of it; "owns" does so,
//                        and "owns 1" goes on doing it each second
//   now begin level dino     goes on without waiting for it
namespace DevTools {
using NamedCommand = Routine<bool> (*)(ScriptLine);  // the line begins with the command's name
bool registerCommand(std::string name, NamedCommand);
}  // namespace DevTools
