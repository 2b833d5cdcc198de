#pragma once
#include <string>
#include <string_view>

namespace data {
// These describe the language of the device to servers and web pages, whatever language the game is in:
// "zh-TW", and "zh-TW,en;q=0.7,*;q=0.5". The parameters are codes as in platform::parameters(): "zh" and
// "TW".
std::string GetCodeFromSystemLanguage(std::string_view language, std::string_view region);
std::string GetHeaderStringFromSystemLanguage(std::string_view language, std::string_view region);
}  // namespace data
