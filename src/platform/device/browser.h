#pragma once
#include <functional>
#include <string>

namespace platform {
// Opens a web page by calling `browser`, a function that the program can replace.
void openUrl(const std::string&);
// The function with which openUrl() opens a page. If it is empty, no page opens.
extern std::function<void(const std::string&)> browser;

bool isWebUrl(const std::string&);
// Opens a web address in this computer's browser; ignores other addresses.
void openInDesktopBrowser(const std::string& address);
}  // namespace platform
