#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "data/localisation/string_tables.h"
#include "engine/screens/text.h"

namespace data {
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
  const Culture& culture() const { return *m_culture; }
  // Numbers and dates as the device writes them, until another language is chosen.
  void SetCultureInfoFromSystemLanguage();

  // Keys in small letters are found too. If there is no such text, a line in the log tells so, and the key's
  // own words stand in, so that no label is blank.
  std::string Translate(std::string_view key) const;

  // From now on all texts are read from this content; from the built-in one if it is none.
  void loadRemoteTexts(std::shared_ptr<Resources>);
  static constexpr std::string_view LOCALISATION_RESOURCE_ID = "localisation";  // of the remote configuration

  Event<>& OnLanguageChangedEvent = translation().changed;  // labels hear it too

 private:
  bool LoadLanguage(const LanguageInfo&);
  Texts read(const LanguageInfo&) const;
  const Texts& texts() const;
  void stepLanguage(int by);  // to the nearest one whose texts can be read

  const LanguageInfo* m_language = &Languages().front();
  const Culture* m_culture = &cultureOf(*m_language);
  mutable Texts m_texts;
  mutable unsigned m_changes = 0;  // of the files, when they were read
  std::shared_ptr<Resources> m_downloaded;
};

Localisation& localisation();
}  // namespace data
