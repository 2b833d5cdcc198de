#pragma once
#include <string>
#include <string_view>

namespace data {
// Returns the code of the device's language, such as "zh-TW"; "en" if unknown.
std::string GetCodeFromSystemLanguage(std::string_view language, std::string_view region);
// Returns the value for the header Accept-Language. Only tests use it.
std::string GetHeaderStringFromSystemLanguage(std::string_view language, std::string_view region);
}  // namespace data
