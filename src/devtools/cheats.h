#pragma once
#include <span>

#include "devtools/values.h"

// The list of cheats for the cheat menu. An entry without a command is a headline.
namespace DebugView {
struct Cheat {
  CheatTab tab;
  const char* name;  // a command that runs the cheat, besides `line`; empty: none
  const char* label;
  const char* line = "";
  // Whether all menus close before the command runs, for example to show the fight.
  bool closes = false;
};
std::span<const Cheat> allCheats();
}  // namespace DebugView
