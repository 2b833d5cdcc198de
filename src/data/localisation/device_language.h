#pragma once
#include <string>
#include <string_view>

namespace data {
// What servers and web pages are told of the device's own language, whatever the game speaks: "zh-TW", and
// "zh-TW,en;q=0.7,*;q=0.5". Codes as in platform::parameters(): "zh" and "TW".
std::string GetCodeFromSystemLanguage(std::string_view language, std::string_view region);
std::string GetHeaderStringFromSystemLanguage(std::string_view language, std::string_view region);
}  // namespace data
