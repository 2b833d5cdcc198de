#pragma once
#include <span>
#include <string>

namespace DevTools {
// A debug text that is drawn in front of the fight.
struct Sheet {
  const char *name, *about;
  std::string (*text)();
};
const Sheet* shownDebugSheet();  // returns the debug text that is switched on; null if there is none
void toggleDebugSheet(const std::string& name);

// Returns the debug text about video ads and the player's accounts.
std::string servicesSheetText();
}  // namespace DevTools
