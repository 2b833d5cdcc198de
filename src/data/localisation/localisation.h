#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "data/localisation/languages.h"
#include "engine/content/resources.h"
#include "engine/screens/text.h"

namespace data {
struct TextHash : std::hash<std::string_view> {
  using is_transparent = void;
};
using Texts = std::unordered_map<std::string, std::string, TextHash, std::equal_to<>>;

// All texts by their keys, in the chosen language. What is not translated yet is English.
class Localisation {
 public:
  // Chooses the player's language; else the device's. Or the one that is asked for, for this run only.
  void Initialise(std::string_view identifier = {});
  // Keeps the choice. A language that there is not, or whose texts cannot be read, changes nothing.
  void SetLanguage(std::string_view identifier);
  void LoadNextLanguage() { stepLanguage(1); }
  void LoadPreviousLanguage() { stepLanguage(-1); }

  bool IsLoaded() const { return !m_texts.empty(); }
  const LanguageInfo& SelectedLanguage() const { return *m_language; }
  const Culture& culture() const { return cultureOf(*m_language); }

  // Keys in small letters are found too. If there is no such text, a line in the log tells so, and the key's
  // own words stand in, so that no label is blank.
  std::string Translate(std::string_view key) const;

  // Texts that were downloaded take the place of built-in ones at once, if all of them read right.
  void LoadRemoteTexts(std::string_view archive);
  static constexpr std::string_view LOCALISATION_RESOURCE_ID = "localisation";  // of the remote configuration

  Event<>& OnLanguageChangedEvent = translation().changed;  // labels hear it too

 private:
  bool LoadLanguage(const LanguageInfo&);
  void stepLanguage(int by);  // to the nearest one whose texts can be read

  const LanguageInfo* m_language = &Languages().front();
  Texts m_texts;
  std::unique_ptr<Resources> m_downloaded;
};

Localisation& localisation();

// A text in a language that need not be the chosen one; English if it is not translated, empty if it is none.
std::string textIn(const LanguageInfo&, std::string_view key);

// How many texts each language still says in English, and the first of them; no line for those that have all. Texts that
// no screen asks for do not count.
std::vector<std::string> missingTexts();
}  // namespace data
