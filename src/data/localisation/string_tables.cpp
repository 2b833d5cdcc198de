#include "data/localisation/string_tables.h"

#include <algorithm>
#include <ranges>
#include <set>

#include "engine/content/check.h"
#include "engine/content/notation.h"
#include "engine/screens/smart_text_parser.h"

namespace data {
namespace {
constexpr std::string_view localisationFolder = "Localisation/";
std::string textTableOf(const LanguageInfo& language) {
  return std::string(localisationFolder) + "strings_" + language.Identifier;
}

// Returns the placeholders in a text, such as {0} and $Amount$.
std::set<std::string> placeholdersIn(std::string_view text) {
  std::set<std::string> places;
  for (size_t at = 0; (at = text.find_first_of("{$", at)) != text.npos; ++at) {
    const size_t end = text.find(text[at] == '{' ? '}' : '$', at + 1);
    if (end == text.npos) break;
    places.emplace(text.substr(at, end + 1 - at));
    at = end;
  }
  return places;
}

void expectSamePlaceholders(const std::string* original, std::string_view text) {
  if (!original) throw std::runtime_error("there is no English text with this key");
  if (placeholdersIn(*original) != placeholdersIn(text))
    throw std::runtime_error("its placeholders differ from those of the English text");
}

// Whether each < in the text begins a valid tag. Players would see an invalid tag as text.
bool hasOnlyValidTags(std::string_view text) {
  return std::ranges::count(text, '<') == std::ssize(SmartTextParser::Parse(text));
}
constexpr const char* brokenTag = "a tag is unknown or not closed; a plain < is <lt/>";
void expectValidTags(std::string_view text) {
  if (!hasOnlyValidTags(text)) throw std::runtime_error(brokenTag);
  for (auto& tag : SmartTextParser::Parse(text)) {
    if (tag.kind == SmartTextParser::Tag::Image) checkNamesExist({{"sprite", std::string(tag.value)}});
  }
}

// A line of a string table, such as Localisation/strings_German: UI_BUTTON_YES "Ja".
struct StringTableEntry {
  FreeText Key, Value;
  bool IsUnseen = false;  // true: the game itself does not use this text, so nobody translates it
  void checkContent() const {
    expectSamePlaceholders(builtInTexts().find(Languages().front(), Key), Value);
    expectValidTags(Value);
  }
  WORDS(Key, Value)
  FIELDS(Key, Value, IsUnseen)
};

const bool registeredAtStart = registerTableToCheck<StringTableEntry>(localisationFolder) &&
                               registerRowNames("text", "Localisation/strings_English");

constexpr size_t maxListedKeys = 5;

std::string asTable(const Texts& texts) {
  std::string table;
  for (auto& [key, text] : texts) table += key + " " + addQuotesAndEscapes(text) + "\n";
  return table;
}
}  // namespace

const Texts& Dictionary::of(const LanguageInfo& language) {
  if (std::exchange(m_changes, m_content->changeCount()) != m_content->changeCount()) m_read.clear();
  if (const auto read = m_read.find(language.Identifier); read != m_read.end()) return read->second;
  Texts texts;
  for (auto& [key, value, _] : m_content->table<StringTableEntry>(textTableOf(language)))
    texts.emplace(key, value);
  return m_read[language.Identifier] = std::move(texts);
}

const std::string* Dictionary::find(const LanguageInfo& language, std::string_view key) {
  const Texts& texts = of(language);
  const auto found = texts.find(key);
  return found == texts.end() ? nullptr : &found->second;
}

std::string Dictionary::text(const LanguageInfo& language, std::string_view key) {
  const std::string* text = find(language, key);
  if (!text) text = find(Languages().front(), key);
  return text ? *text : std::string();
}

Dictionary& builtInTexts() {
  static Dictionary texts(resources());
  return texts;
}

std::vector<std::string> describeMissingTextsByLanguage() {
  std::vector<std::string> lines;
  const auto english = resources().table<StringTableEntry>(textTableOf(Languages().front()));
  for (auto& language : Languages()) {
    std::set<std::string_view> missing;
    for (auto& [key, text, isUnseen] : english) {
      if (!isUnseen && !builtInTexts().find(language, key)) missing.insert(key);
    }
    if (missing.empty()) continue;
    std::string& line =
        lines.emplace_back(language.Identifier + " says " + std::to_string(missing.size()) + " in English:");
    for (const auto key : missing | std::views::take(maxListedKeys)) line += " " + std::string(key);
    if (missing.size() > maxListedKeys) line += " …";
  }
  return lines;
}

Archive mergeTexts(Resources& builtIn, const Archive& sent, const std::function<void(std::string)>& tell) {
  for (auto& [table, text] : sent) {
    if (std::ranges::none_of(Languages(), [&](auto& language) { return textTableOf(language) == table; }))
      tell("nothing reads " + table);
  }
  Resources given(builtIn, sent);
  Dictionary before(builtIn);
  Texts english = before.of(Languages().front());
  Archive merged;
  for (auto& language : Languages()) {
    const std::string table = textTableOf(language);
    if (!sent.contains(table)) continue;
    const bool isEnglish = &language == &Languages().front();
    Texts texts = before.of(language);
    for (auto& [key, text, _] : given.table<StringTableEntry>(table)) {
      const auto original = english.find(key);
      try {
        if (!isEnglish || original != english.end())
          expectSamePlaceholders(original == english.end() ? nullptr : &original->second, text);
        texts.insert_or_assign(key, text);
        if (!hasOnlyValidTags(text)) tell(table + ": " + key + ": " + brokenTag);
      } catch (const std::exception& error) {
        tell(table + ": " + key + " stays as it is: " + error.what());
      }
    }
    merged[table] = asTable(texts);
    if (isEnglish) english = std::move(texts);
  }
  return merged;
}
}  // namespace data
