#include "data/localisation/localisation.h"

#include <algorithm>
#include <ranges>
#include <set>

#include "data/localisation/texts.h"
#include "data/tables/archive.h"
#include "engine/content/check.h"
#include "engine/formats/utf8.h"
#include "engine/loop/script.h"
#include "engine/system/log.h"
#include "engine/system/preferences.h"
#include "platform/device/parameters.h"

namespace data {
namespace {
constexpr std::string_view savedLanguage = "Localisation_SelectedLanguage";

// The places in a text that somebody fills: {0}, $Amount$.
std::set<std::string> placesIn(std::string_view text) {
  std::set<std::string> places;
  for (size_t at = 0; (at = text.find_first_of("{$", at)) != text.npos; ++at) {
    const size_t end = text.find(text[at] == '{' ? '}' : '$', at + 1);
    if (end == text.npos) break;
    places.emplace(text.substr(at, end + 1 - at));
    at = end;
  }
  return places;
}

// A line of "Localisation/strings_German": UI_BUTTON_YES "Ja".
struct StringTableEntry {
  FreeText Key, Value;
  bool IsUnseen = false;  // no screen asks for it, and nobody translates it
  void checkContent() const;
  WORDS(Key, Value)
  FIELDS(Key, Value, IsUnseen)
};

// CHEST_GALLERY_TITLE is "Chest gallery title". What is no key stays as it is.
std::string inPlainWords(std::string_view key) {
  if (key != upperCase(key) || key.find(' ') != key.npos) return std::string(key);
  std::string words = std::string(key.substr(0, 1)) + lowerCase(key.substr(1));
  std::ranges::replace(words, '_', ' ');
  return words;
}

// Those that are there already stay.
void addTexts(Texts& texts, Resources& from, const LanguageInfo& language) {
  for (auto& [key, value, _] : from.table<StringTableEntry>("Localisation/strings_" + language.Identifier)) {
    texts.emplace(key, value);
  }
}

const Texts& textsOf(const LanguageInfo& language) {
  static std::unordered_map<std::string, Texts> read;
  const auto [texts, isNew] = read.try_emplace(language.Identifier);
  if (isNew) addTexts(texts->second, resources(), language);
  return texts->second;
}
const std::string* find(const LanguageInfo& language, std::string_view key) {
  const Texts& texts = textsOf(language);
  const auto found = texts.find(key);
  return found == texts.end() ? nullptr : &found->second;
}
const std::string* inEnglish(std::string_view key) { return find(Languages().front(), key); }

void StringTableEntry::checkContent() const {
  const std::string* original = inEnglish(Key);
  if (!original) throw std::runtime_error("English has no such text");
  if (placesIn(*original) != placesIn(Value))
    throw std::runtime_error("the English text has other places to fill");
}

constexpr size_t namedAtOnce = 5;

Routine<> changeLanguage(Ref<Script>, ScriptLine line) {
  const std::string& language = line.word(1, "a language");
  if (!GetLanguageInfo(language)) throw std::runtime_error("there is no language " + language);
  localisation().SetLanguage(language);
  co_return;
}
[[maybe_unused]] const bool known =
    describeTable<StringTableEntry>("Localisation/") && resolveNames("text", inEnglish) &&
    addCommands({{"language", "LANGUAGE", "the game speaks it: German", changeLanguage}});
}  // namespace

std::vector<std::string> missingTexts() {
  std::vector<std::string> lines;
  const auto english =
      resources().table<StringTableEntry>("Localisation/strings_" + Languages().front().Identifier);
  for (auto& language : Languages()) {
    std::set<std::string_view> missing;
    for (auto& [key, text, isUnseen] : english) {
      if (!isUnseen && !find(language, key)) missing.insert(key);
    }
    if (missing.empty()) continue;
    std::string& line =
        lines.emplace_back(language.Identifier + " says " + std::to_string(missing.size()) + " in English:");
    for (const auto key : missing | std::views::take(namedAtOnce)) line += " " + std::string(key);
    if (missing.size() > namedAtOnce) line += " …";
  }
  return lines;
}

Localisation& localisation() {
  static Localisation localisation;
  return localisation;
}

std::string textIn(const LanguageInfo& language, std::string_view key) {
  const std::string* text = find(language, key);
  if (!text) text = inEnglish(key);
  return text ? *text : std::string();
}

bool Localisation::LoadLanguage(const LanguageInfo& language) {
  Texts texts;
  try {
    for (const LanguageInfo* source : {&language, &Languages().front()}) {
      if (m_downloaded) addTexts(texts, *m_downloaded, *source);
      addTexts(texts, resources(), *source);
    }
  } catch (const std::exception& e) {
    logError(e.what());
    return false;
  }
  m_texts = std::move(texts);
  m_language = &language;
  Font::language = language.ShortCode;
  translation().find = [](std::string_view key) { return L(key); };
  OnLanguageChangedEvent();
  return true;
}

void Localisation::Initialise(std::string_view identifier) {
  const LanguageInfo* chosen =
      GetLanguageInfo(identifier.empty() ? preferences().get<std::string>(savedLanguage) : identifier);
  const auto [language, region] = platform::languageAndRegion();
  if (!chosen) chosen = &languageOfDevice(language, region);
  if (!LoadLanguage(*chosen)) LoadLanguage(Languages().front());
}

void Localisation::SetLanguage(std::string_view identifier) {
  const LanguageInfo* language = GetLanguageInfo(identifier);
  if (language && LoadLanguage(*language)) preferences().set(savedLanguage, std::string(identifier));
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
  auto found = m_texts.find(key);
  if (found == m_texts.end()) found = m_texts.find(upperCase(key));
  if (found != m_texts.end()) return found->second;
  if (key.empty() || !IsLoaded()) return {};
  static std::set<std::string, std::less<>> told;
  if (told.emplace(key).second) logWarning("no text is called " + std::string(key));
  return inPlainWords(key);
}

void Localisation::LoadRemoteTexts(std::string_view archive) {
  try {
    auto texts = std::make_unique<Resources>(resources(), readArchive(archive));
    for (auto& language : Languages()) {
      Texts ignored;
      addTexts(ignored, *texts, language);
    }
    m_downloaded = std::move(texts);
  } catch (const std::exception& e) {
    return logError("the downloaded texts are left alone: " + std::string(e.what()));
  }
  LoadLanguage(*m_language);
}
}  // namespace data
