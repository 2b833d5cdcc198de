#include "data/localisation/localisation.h"

#include <optional>

#include "data/localisation/localisation_utility.h"
#include "engine/content/did_you_mean.h"
#include "engine/formats/utf8.h"
#include "engine/loop/script.h"
#include "engine/system/log.h"
#include "engine/system/preferences.h"
#include "platform/device/parameters.h"

namespace data {
namespace {
constexpr std::string_view SAVE_KEY = "Localisation_SelectedLanguage";

Routine<> changeLanguage(Ref<Script>, ScriptLine line) {
  const std::string& language = line.word(1, "a language");
  if (!GetLanguageInfo(language)) {
    throw std::runtime_error(
        "there is no language '" + language + "'" +
        didYouMean(language, std::views::transform(Languages(), &LanguageInfo::Identifier)));
  }
  localisation().SetLanguage(language);
  co_return;
}
[[maybe_unused]] const bool registeredAtStart = addHarmlessCommands(
    {{"language", "LANGUAGE", "switches the game to this language, such as German", changeLanguage}});
}  // namespace

Localisation& localisation() {
  static Localisation localisation;
  return localisation;
}

Texts Localisation::loadTexts(const LanguageInfo& language) const {
  std::optional<Dictionary> sent;
  if (m_downloaded) sent.emplace(*m_downloaded);
  Dictionary& all = sent ? *sent : builtInTexts();
  Texts texts = all.of(language);
  // The first language is English. It fills in for texts that are not translated yet.
  for (auto& text : all.of(Languages().front())) texts.insert(text);
  return texts;
}

// Returns the texts of the chosen language. Reads changed files again, so that authors see changes at once.
const Texts& Localisation::texts() const {
  if (std::exchange(m_changes, resources().changeCount()) == resources().changeCount()) return m_texts;
  try {
    m_texts = loadTexts(*m_language);
  } catch (const std::exception& e) {
    logError(e.what());
  }
  return m_texts;
}

bool Localisation::LoadLanguage(const LanguageInfo& language) {
  Texts texts;
  try {
    texts = loadTexts(language);
  } catch (const std::exception& e) {
    logError(e.what());
    return false;
  }
  m_texts = std::move(texts);
  m_changes = resources().changeCount();
  m_language = &language;
  m_culture = &cultureOf(language);
  Font::language = language.ShortCode;
  translation().find = [](std::string_view key) { return L(key); };
  OnLanguageChangedEvent();
  return true;
}

void Localisation::Initialise(std::string_view identifier) {
  const std::string wanted(identifier.empty() ? preferences().get<std::string>(SAVE_KEY) : identifier);
  const auto [language, region] = platform::languageAndRegion();
  const auto* chosen = wanted.empty() ? &languageOfDevice(language, region) : GetLanguageInfo(wanted);
  if (!chosen || !LoadLanguage(*chosen)) LoadLanguage(Languages().front());
}

void Localisation::SetCultureInfoFromSystemLanguage() {
  const auto [language, region] = platform::languageAndRegion();
  m_culture = &cultureOf(languageOfDevice(language, region));
}

void Localisation::SetLanguage(std::string_view identifier) {
  const LanguageInfo* language = GetLanguageInfo(identifier);
  if (language && LoadLanguage(*language)) preferences().set(SAVE_KEY, std::string(identifier));
}

void Localisation::stepLanguage(int by) {
  const int count = static_cast<int>(Languages().size());
  const LanguageInfo* before = m_language;
  int next = static_cast<int>(m_language - Languages().data());
  for (int tries = 1; tries < count && m_language == before; ++tries) {
    next = (next + by + count) % count;
    SetLanguage(Languages()[next].Identifier);
  }
}

std::string Localisation::Translate(std::string_view key) const {
  const Texts& texts = this->texts();
  auto found = texts.find(key);
  if (found == texts.end()) found = texts.find(upperCase(key));
  return found == texts.end() ? std::string() : found->second;
}

void Localisation::InitaliseRemoteData(std::shared_ptr<Resources> downloadedOrNull) {
  if (!downloadedOrNull && !m_downloaded) return;
  m_downloaded = std::move(downloadedOrNull);
  LoadLanguage(*m_language);
}
}  // namespace data
