#include "data/localisation/localisation_utility.h"

#include "data/localisation/icon_localiser.h"
#include "data/localisation/localisation.h"
#include "engine/formats/utf8.h"

namespace data {
void replaceAll(std::string& text, std::string_view token, std::string_view by) {
  for (size_t at = text.find(token); at != text.npos; at = text.find(token, at + by.size())) {
    text.replace(at, token.size(), by);
  }
}

namespace {
std::string translateAndFill(std::string_view key, std::span<const TextArgument> arguments) {
  const std::string text = localisation().Translate(key);
  return arguments.empty() ? text : StringUtils::Format(localisation().culture(), text, arguments);
}
}  // namespace

std::string LocalisationUtility::L(std::string_view key, std::span<const TextArgument> arguments) {
  return IconLocaliser::ReplaceIconsInString(translateAndFill(key, arguments));
}
std::string LocalisationUtility::LI(std::string_view key, std::string_view icon,
                                    std::span<const TextArgument> arguments) {
  return IconLocaliser::ReplaceCtxIconsInString(translateAndFill(key, arguments), icon);
}

std::string cleanName(std::string_view typed) {
  std::string name = replaceInvalidUtf8(typed);
  std::erase_if(name,
                [](unsigned char c) { return c < ' ' || c == 127 || c == '<' || c == '>' || c == '$'; });
  return std::string(trimmed(name, " "));
}

}  // namespace data

namespace StringExtensions {
std::string ToLowerLoca(std::string text) {
  if (data::localisation().SelectedLanguage().Identifier == "Turkish") {
    data::replaceAll(text, "I", "ı");
    data::replaceAll(text, "İ", "i");
  }
  return lowerCase(text);
}

std::string CapitaliseFirst(std::string_view words) {
  const std::string small = lowerCase(words);
  std::string result;
  bool begins = true;
  for (size_t at = 0; at < small.size();) {
    const size_t start = at;
    nextUtf8(small, at);
    const auto letter = std::string_view(small).substr(start, at - start);
    result += begins ? upperCase(letter) : std::string(letter);
    begins = letter == " " || letter == "-";
  }
  return result;
}
}  // namespace StringExtensions
