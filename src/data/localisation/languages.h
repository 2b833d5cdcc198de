#pragma once
#include <string_view>
#include <vector>

#include "engine/formats/culture.h"

namespace data {
// A language that the player can choose.
struct LanguageInfo {
  static constexpr std::string_view table = "Localisation/Languages";
  FreeText Identifier;      // "Spanish_Mexican"; its texts are "Localisation/strings_Spanish_Mexican"
  TextKey LocalisationKey;  // its name
  FreeText ShortCode;       // "es-MX"
  Name<"Localisation/Cultures"> Locale;
  FreeText Header;  // what requests accept: "es-MX,en;q=0.7,*;q=0.5"
  WORDS(Identifier)
  FIELDS(Identifier, LocalisationKey, ShortCode, Locale, Header)

  std::string greeting() const { return "LANGUAGE_" + std::string(LocalisationKey) + "_SAYS"; }  // a text
  std::string snack() const;  // a sprite: what one eats where it is spoken
  void checkContent() const;
};
const std::vector<LanguageInfo>& Languages();                      // English first
const LanguageInfo* GetLanguageInfo(std::string_view identifier);  // none if it cannot be chosen

const LanguageInfo& languageOfHeader(
    std::string_view header);  // the one that a request accepts; else English

const Culture& cultureOf(const LanguageInfo&);

// The one that fits a device best, by codes such as "zh" and "HK"; English if none does.
const LanguageInfo& languageOfDevice(std::string_view language, std::string_view region);
}  // namespace data
