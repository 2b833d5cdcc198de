#pragma once
#include <string>
#include <string_view>

namespace data {
// Returns the device's language, whatever language the game is in, such as "zh-TW" for the codes "zh" and
// "TW"; "en" if it is not a known one.
std::string GetCodeFromSystemLanguage(std::string_view language, std::string_view region);
// Returns the device's language as the header Accept-Language of requests: "zh-TW,en;q=0.7,*;q=0.5".
std::string GetHeaderStringFromSystemLanguage(std::string_view language, std::string_view region);
}  // namespace data
