#pragma once
#include <functional>
#include <string>

// Copies a text to the clipboard; does nothing without a window.
inline std::function<void(const std::string& text)> copyToClipboard = [](const std::string&) {};
