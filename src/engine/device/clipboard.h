#pragma once
#include <functional>
#include <string>

// Copies a text for pasting into other apps. The window sets this function; without a window it does nothing.
inline std::function<void(const std::string& text)> copyToClipboard = [](const std::string&) {};
