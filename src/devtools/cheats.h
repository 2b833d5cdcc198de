#pragma once
#include <span>

#include "devtools/values.h"

// The cheat menu, as rows: a label, and the command behind it. A row without a command is a headline. What
// scripts, the console and this menu do goes the same way.
namespace DevTools {
struct Cheat {
  CheatTab tab;
  const char* label;
  const char* line = "";
  bool closes = false;  // the menu: it is about the fight, or opens something else
};
std::span<const Cheat> allCheats();
}  // namespace DevTools
