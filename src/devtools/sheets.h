#pragma once
#include <span>
#include <string>

namespace DevTools {
// A text with figures that covers the fight and is renewed each frame. The command `sheet monster` shows or
// hides one.
struct Sheet {
  const char *name, *about;
  std::string (*text)();
};
const Sheet* shownTextSheet();  // returns the debug text that covers the fight now; null if there is none
void toggleTextSheet(const std::string& name);

// Returns the text of the command "sheet services": about gifts for videos and the player's accounts.
std::string servicesSheetText();
}  // namespace DevTools
