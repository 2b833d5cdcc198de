#pragma once
#include <span>
#include <string>

namespace DevTools {
// Figures that lie over the fight and change with it: a function that gives text. `sheet monster` shows one,
// and once more hides it.
struct Sheet {
  const char *name, *about;
  std::string (*text)();
};
const Sheet* openSheet();  // or none
void toggleSheet(const std::string& name);

// What the player's presents for videos, and his accounts, are like now.
std::string servicesSheet();
}  // namespace DevTools
