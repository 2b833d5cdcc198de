#pragma once
#include <span>

#include "devtools/values.h"

// The entries of the cheat menu.
namespace DevTools {
struct Cheat {
  CheatTab tab;
  const char* label;
  const char* line = "";  // the command; empty for a headline
  bool closes = false;    // whether the menu closes before the command runs
};
std::span<const Cheat> allCheats();
}  // namespace DevTools
