#pragma once
#include <functional>
#include <string>

namespace platform {
// Opens a web page outside the game with the function `browser`. If that is empty, no page opens.
void openUrl(const std::string&);
// The function with which openUrl() opens a page. If it is empty, no page opens.
extern std::function<void(const std::string&)> browser;

bool isWebUrl(const std::string&);
// Opens a web address in the browser of this computer. Any other address is not opened, and an error is
// logged.
void openInDesktopBrowser(const std::string& address);
}  // namespace platform
