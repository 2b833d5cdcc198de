#include "data/localisation/languages.h"

#include "data/tables/find.h"
#include "engine/content/check.h"
#include "engine/content/resources.h"
#include "engine/formats/utf8.h"

namespace data {
namespace {
constexpr std::string_view culturesTable = "Localisation/Cultures";
const bool registeredAtStart =
    registerTableToCheck<LanguageInfo>(LanguageInfo::table) && registerTableToCheck<Culture>(culturesTable);

std::string_view identifierFor(const std::string& language, const std::string& region) {
  const auto regionIs = [&](auto... regions) { return ((region == regions) || ...); };
  if (language == "es" && regionIs("MX", "US")) return "Spanish_Mexican";
  if (language == "zh") return regionIs("TW", "HK", "MO") ? "Chinese_Traditional" : "Chinese_Simplified";
  if (language == "in") return "Indonesian";
  if (language == "nb" || language == "nn") return "Norwegian";
  for (auto& known : Languages()) {
    if (known.ShortCode.substr(0, 2) == language) return known.Identifier;
  }
  return "English";
}
}  // namespace

std::string LanguageInfo::snackIcon() const {
  std::string snack = "snack-" + lowerCase(Identifier);
  std::ranges::replace(snack, '_', '-');
  return snack;
}
void LanguageInfo::checkContent() const {
  checkNamesExist({{"text", greetingKey()}, {"sprite", snackIcon()}});
}

const std::vector<LanguageInfo>& Languages() {
  static const auto languages = resources().table<LanguageInfo>(LanguageInfo::table);
  return languages;
}
const LanguageInfo* GetLanguageInfo(std::string_view identifier) {
  return findBy(Languages(), &LanguageInfo::Identifier, identifier);
}

const Culture& cultureOf(const LanguageInfo& language) {
  static const auto cultures = resources().table<Culture>(culturesTable);
  const Culture* culture = findBy(cultures, &Culture::name, language.Locale);
  return culture ? *culture : english;
}

const LanguageInfo& languageOfRequestHeader(std::string_view header) {
  const std::string_view code = header.substr(0, header.find_first_of(",;"));
  const auto isSame = [&](auto& language) { return std::string_view(language.ShortCode) == code; };
  const auto isRelated = [&](auto& language) {
    const auto spoken = [](std::string_view full) { return full.substr(0, full.find('-')); };
    return spoken(language.ShortCode) == spoken(code);
  };
  auto found = std::ranges::find_if(Languages(), isSame);
  if (found == Languages().end()) found = std::ranges::find_if(Languages(), isRelated);
  return found == Languages().end() ? Languages().front() : *found;
}

const LanguageInfo& languageOfDevice(std::string_view language, std::string_view region) {
  return *GetLanguageInfo(
      identifierFor(lowerCase(language.substr(0, language.find_first_of("-_"))), upperCase(region)));
}
}  // namespace data
