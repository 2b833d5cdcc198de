#pragma once
#include <functional>
#include <string>

// What the player can put into other programs. The window answers this; without one nothing is copied.
inline std::function<void(const std::string& text)> copyToClipboard = [](const std::string&) {};
