#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "data/localisation/languages.h"
#include "data/tables/archive.h"
#include "engine/content/resources.h"

namespace data {
struct TextHash : std::hash<std::string_view> {
  using is_transparent = void;
};
using Texts = std::unordered_map<std::string, std::string, TextHash, std::equal_to<>>;

// The texts of all languages in some content. A language is read when it is first needed, and again after
// files have changed.
class Dictionary {
 public:
  explicit Dictionary(Resources& content) : m_content(&content) {}

  const Texts& of(const LanguageInfo&);
  const std::string* find(const LanguageInfo&, std::string_view key);  // null if the text is not translated
  // Returns the translated text, or the English one if there is no translation. Returns an empty text if
  // there is neither.
  std::string text(const LanguageInfo&, std::string_view key);

 private:
  Resources* m_content;
  std::unordered_map<std::string, Texts> m_read;  // the texts that have been read, by language
  unsigned m_changes = 0;
};
Dictionary& builtInTexts();

// Returns a line for each language that is not fully translated: how many texts are missing, and the first of
// them. Texts that no screen shows do not count.
std::vector<std::string> describeMissingTexts();

// Returns complete string tables for the archive's languages: its texts, and the built-in ones that it does
// not replace. Reports faults to `tell`.
Archive mergeTexts(Resources& builtIn, const Archive& sent, const std::function<void(std::string)>& tell);
}  // namespace data
