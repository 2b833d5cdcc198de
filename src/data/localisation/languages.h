#pragma once
#include <string_view>
#include <vector>

#include "engine/formats/culture.h"

namespace data {
// A language that the player can choose.
struct LanguageInfo {
  static constexpr std::string_view table = "Localisation/Languages";
  // Name of the language, such as "Spanish_Mexican". Its texts are then in
  // Localisation/strings_Spanish_Mexican.
  FreeText Identifier;
  TextKey LocalisationKey;  // text with the language's name
  FreeText ShortCode;       // code of the language, such as "es-MX"
  Name<"Localisation/Cultures"> Locale;
  FreeText Header;  // for the header Accept-Language of requests: "es-MX,en;q=0.7,*;q=0.5"
  WORDS(Identifier)
  FIELDS(Identifier, LocalisationKey, ShortCode, Locale, Header)

  // Returns the key of the greeting that the list of languages shows beside this language.
  std::string greetingKey() const { return "LANGUAGE_" + std::string(LocalisationKey) + "_SAYS"; }
  std::string snackIcon() const;  // icon of a snack from a country where the language is spoken
  void checkContent() const;
};
// Returns the languages that the player can choose. English comes first.
const std::vector<LanguageInfo>& Languages();
// Returns null if players cannot choose this language.
const LanguageInfo* GetLanguageInfo(std::string_view identifier);

// Returns the game's language that fits the first one in an Accept-Language header; English if none fits.
const LanguageInfo& languageOfRequestHeader(std::string_view header);

const Culture& cultureOf(const LanguageInfo&);

// Returns the language for a device with these codes, such as "zh" and "HK"; English if none fits.
const LanguageInfo& languageOfDevice(std::string_view language, std::string_view region);
}  // namespace data
