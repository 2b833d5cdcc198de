#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "data/localisation/string_tables.h"
#include "engine/screens/smart_text.h"

namespace data {
// All texts of the game in the chosen language, by their keys. Texts that are not translated yet are in
// English.
class Localisation {
 public:
  // Loads the texts of this language. If none is given, takes the player's last choice or else the device's
  // language.
  void Initialise(std::string_view identifier = {});
  // Changes the language and stores the choice. Nothing changes if the language has no readable texts.
  void SetLanguage(std::string_view identifier);
  // These two change to the language after or before the current one in the list Languages().
  void LoadNextLanguage() { stepLanguage(1); }
  void LoadPreviousLanguage() { stepLanguage(-1); }

  bool IsLoaded() const { return !m_texts.empty(); }
  const LanguageInfo& SelectedLanguage() const { return *m_language; }
  const Culture& culture() const { return *m_culture; }
  // Uses the device's format for numbers and dates, until another language is chosen. Nothing uses it yet.
  void SetCultureInfoFromSystemLanguage();

  // Returns the text with this key; empty if there is none. The content check finds keys without a text.
  std::string Translate(std::string_view key) const;

  // From now on, reads all texts from this downloaded content. If it is null, reads them from the built-in
  // content.
  void InitaliseRemoteData(std::shared_ptr<Resources> downloadedOrNull);
  // Name of the texts in the remote configuration.
  static constexpr std::string_view LOCALISATION_RESOURCE_ID = "localisation";

  // Raised after the language has changed, or its texts have been replaced. Labels listen to it, too.
  Event<>& OnLanguageChangedEvent = translation().changed;

 private:
  bool LoadLanguage(const LanguageInfo&);
  Texts loadTexts(const LanguageInfo&) const;
  const Texts& texts() const;
  // Changes to the next language of the list if `by` is 1, and to the one before if it is -1.
  void stepLanguage(int by);

  const LanguageInfo* m_language = &Languages().front();
  const Culture* m_culture = &cultureOf(*m_language);
  mutable Texts m_texts;
  mutable unsigned m_changes = 0;  // the value of Resources::changeCount() when m_texts was read
  std::shared_ptr<Resources> m_downloaded;
};

Localisation& localisation();
}  // namespace data
