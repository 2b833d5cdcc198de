#pragma once
#include <span>
#include <string>

namespace DebugView {
// A debug text that the command `sheet` shows in front of the fight, such as all numbers of the monster.
struct Sheet {
  const char *name, *about;
  std::string (*text)();
};
const Sheet* shownDebugSheet();  // returns the debug text that is switched on; null if there is none
void toggleDebugSheet(const std::string& name);

// Returns the text that the command "sheet services" shows, such as the time until the next gift for watching
// a video.
std::string servicesSheetText();
}  // namespace DebugView
