#pragma once
#include <string>
#include <string_view>

namespace SystemLanguageHeaderMappings {
// Returns the code of the device's language, such as "zh-TW" for "zh" and "TW"; "en" for an unknown language.
std::string GetCodeFromSystemLanguage(std::string_view language, std::string_view region);
// Returns the value of the header Accept-Language, such as "zh-TW,en;q=0.7,*;q=0.5". Only tests use it.
std::string GetHeaderStringFromSystemLanguage(std::string_view language, std::string_view region);
}  // namespace SystemLanguageHeaderMappings
