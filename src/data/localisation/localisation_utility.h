#pragma once
#include <span>
#include <string>
#include <string_view>

#include "engine/formats/text.h"

namespace data {
// Since this namespace is inline, its functions are called as data::L() and data::LI().
inline namespace LocalisationUtility {
// Returns a text in the player's language, with the arguments in place of {0}, {1} and so on.
std::string L(std::string_view key, std::span<const TextArgument> arguments);
template <class... Arguments>
std::string L(std::string_view key, const Arguments&... arguments) {
  const std::array<TextArgument, sizeof...(arguments)> all{arguments...};
  return L(key, std::span<const TextArgument>(all));
}

// Returns a text in the player's language, with `icon` in place of $ctx_currency_icon$ and similar
// placeholders.
std::string LI(std::string_view key, std::string_view icon, std::span<const TextArgument> arguments);
template <class... Arguments>
std::string LI(std::string_view key, std::string_view icon, const Arguments&... arguments) {
  const std::array<TextArgument, sizeof...(arguments)> all{arguments...};
  return LI(key, icon, std::span<const TextArgument>(all));
}
}  // namespace LocalisationUtility

// Replaces each `token` in the text, such as $Amount$, by `by`.
void replaceAll(std::string& text, std::string_view token, std::string_view by);

// Returns a name that somebody has typed, without anything that texts would treat as a tag, an icon or a new
// line.
std::string cleanName(std::string_view typed);

}  // namespace data

namespace StringExtensions {
// Returns the text in small letters, by the rules of the player's language. Only tests use it.
std::string ToLowerLoca(std::string text);
// Returns the text with a capital letter at the beginning of each word, and the rest in small letters. Only
// tests use it.
std::string CapitaliseFirst(std::string_view words);
}  // namespace StringExtensions
