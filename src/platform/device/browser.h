#pragma once
#include <functional>
#include <string>

namespace platform {
// Leads the player to a page outside the game. A run that nobody watches only traces it.
void openUrl(const std::string&);
extern std::function<void(const std::string&)> browser;  // set in runs with a player

bool isWebUrl(const std::string&);
// The desktop's own; anything but a web address is refused.
void openInDesktopBrowser(const std::string& address);
}  // namespace platform
