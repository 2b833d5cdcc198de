#pragma once
#include <string_view>
#include <vector>

#include "engine/formats/culture.h"

namespace data {
// A language that the player can choose.
struct LanguageInfo {
  static constexpr std::string_view table = "Localisation/Languages";
  FreeText Identifier;      // name of the language, such as "Spanish_Mexican"
  TextKey LocalisationKey;  // text with the language's name
  FreeText ShortCode;       // code of the language, such as "es-MX"
  Name<"Localisation/Cultures"> Locale;
  FreeText Header;  // for the header Accept-Language of requests: "es-MX,en;q=0.7,*;q=0.5"
  WORDS(Identifier)
  FIELDS(Identifier, LocalisationKey, ShortCode, Locale, Header)

  // Returns the key of this language's greeting in the list of languages.
  std::string greetingKey() const { return "LANGUAGE_" + std::string(LocalisationKey) + "_SAYS"; }
  std::string snackIcon() const;  // icon of a snack from a country where the language is spoken
  void checkContent() const;
};
// Returns the languages that the player can choose. English comes first.
const std::vector<LanguageInfo>& Languages();
// Returns null if players cannot choose this language.
const LanguageInfo* GetLanguageInfo(std::string_view identifier);

// Returns the language for an Accept-Language header; English if none fits.
const LanguageInfo& languageOfRequestHeader(std::string_view header);

const Culture& cultureOf(const LanguageInfo&);

// Returns the language for a device's codes, such as "zh" and "HK", or else English.
const LanguageInfo& languageOfDevice(std::string_view language, std::string_view region);
}  // namespace data
