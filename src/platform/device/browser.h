#pragma once
#include <functional>
#include <string>

namespace platform {
// Opens a web page outside the game. In runs without a player, the address is only written into the trace.
void openUrl(const std::string&);
// The function with which openUrl() opens a page; empty in runs without a player.
extern std::function<void(const std::string&)> browser;

bool isWebUrl(const std::string&);
// Opens a web address in the browser of this computer. Any other address is not opened, and an error is
// logged.
void openInDesktopBrowser(const std::string& address);
}  // namespace platform
