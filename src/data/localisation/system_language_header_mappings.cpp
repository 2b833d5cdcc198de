#include "data/localisation/system_language_header_mappings.h"

#include <algorithm>

namespace SystemLanguageHeaderMappings {
namespace {
constexpr std::string_view knownLanguages[] = {"af", "ar", "eu", "be", "bg", "ca", "cs", "da", "nl", "en",
                                               "et", "fo", "fi", "fr", "de", "el", "he", "hu", "is", "id",
                                               "it", "ja", "ko", "lv", "lt", "no", "pl", "pt", "ro", "ru",
                                               "sh", "sk", "sl", "es", "sv", "th", "tr", "uk", "vi"};
}

std::string GetCodeFromSystemLanguage(std::string_view language, std::string_view region) {
  if (language == "zh") return region == "TW" || region == "HK" || region == "MO" ? "zh-TW" : "zh-CN";
  if (language == "in") return "id";
  if (language == "nb" || language == "nn") return "no";
  return std::string(std::ranges::count(knownLanguages, language) ? language : "en");
}

std::string GetHeaderStringFromSystemLanguage(std::string_view language, std::string_view region) {
  const std::string code = GetCodeFromSystemLanguage(language, region);
  return code == "en" ? "en,*;q=0.5" : code + ",en;q=0.7,*;q=0.5";
}
}  // namespace SystemLanguageHeaderMappings
