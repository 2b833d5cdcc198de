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

// The texts of all languages, from the built-in or the downloaded content. Changed files are read again.
class Dictionary {
 public:
  explicit Dictionary(Resources& content) : m_content(&content) {}

  const Texts& of(const LanguageInfo&);
  const std::string* find(const LanguageInfo&, std::string_view key);  // null if the text is not translated
  // Returns the translated text, or else the English one; empty if there is neither.
  std::string text(const LanguageInfo&, std::string_view key);

 private:
  Resources* m_content;
  std::unordered_map<std::string, Texts> m_read;  // the texts that have been read, by language
  unsigned m_changes = 0;
};
Dictionary& builtInTexts();

// Returns a line for each language that lacks texts: how many are missing, and the first of them.
std::vector<std::string> describeMissingTextsByLanguage();

// Returns the string tables in `sent`, completed with the built-in texts. Reports faults to `tell`.
Archive mergeTexts(Resources& builtIn, const Archive& sent, const std::function<void(std::string)>& tell);
}  // namespace data
