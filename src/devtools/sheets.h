#pragma once
#include <span>
#include <string>

namespace DevTools {
// A debug text in front of the fight. The command `sheet monster` shows or hides the one with the monster's
// numbers.
struct Sheet {
  const char *name, *about;
  std::string (*text)();
};
const Sheet* shownDebugSheet();  // returns the debug text that is switched on; null if there is none
void toggleDebugSheet(const std::string& name);

// Returns the text of the command "sheet services": about rewards for watching video ads, and about the
// player's accounts.
std::string servicesSheetText();
}  // namespace DevTools
