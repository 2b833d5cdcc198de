#pragma once
#include <span>
#include <string>

namespace DevTools {
// A sheet is text with figures that covers the fight and is renewed each frame. For example, the command
// `sheet monster` shows a sheet; given again, it hides the sheet.
struct Sheet {
  const char *name, *about;
  std::string (*text)();
};
const Sheet* shownTextSheet();  // returns the debug text that covers the fight now; null if there is none
void toggleTextSheet(const std::string& name);

// Returns the text that the command "sheet services" shows over the fight. It is about gifts for videos, and
// about the player's accounts.
std::string servicesSheetText();
}  // namespace DevTools
