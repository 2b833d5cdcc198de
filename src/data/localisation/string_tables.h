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

// What all languages say, in some content. Each is read when it is first asked for, and anew when files have
// changed.
class Dictionary {
 public:
  explicit Dictionary(Resources& content) : m_content(&content) {}

  const Texts& of(const LanguageInfo&);
  const std::string* find(const LanguageInfo&, std::string_view key);  // none if it is not translated
  std::string text(const LanguageInfo&, std::string_view key);         // then in English; empty if it is none

 private:
  Resources* m_content;
  std::unordered_map<std::string, Texts> m_read;  // by language
  unsigned m_changes = 0;
};
Dictionary& builtInTexts();

// How many texts each language still says in English, and the first of them; no line for those that have all.
// Texts that no screen asks for do not count.
std::vector<std::string> missingTexts();

// The whole string table of each language that an archive speaks: the built-in texts, with the archive's in
// their place. A text whose places to fill are not those of the English one is told and left out.
Archive mergeTexts(Resources& builtIn, const Archive& sent, const std::function<void(std::string)>& tell);
}  // namespace data
