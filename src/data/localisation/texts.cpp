#include "data/localisation/texts.h"

#include "data/localisation/localisation.h"
#include "engine/formats/utf8.h"

namespace data {
void replaceAll(std::string& text, std::string_view token, std::string_view by) {
  for (size_t at = text.find(token); at != text.npos; at = text.find(token, at + by.size())) {
    text.replace(at, token.size(), by);
  }
}

namespace {
constexpr std::string_view icons[] = {"sc_icon",          "pc_icon",        "pk_icon",
                                      "ap_icon",          "xp_potion_icon", "mat_common_icon",
                                      "mat_rare_icon",    "mat_epic_icon",  "mat_legendary_icon",
                                      "mat_mythic_icon",  "statup_icon",    "skill_point_icon",
                                      "watch_video_icon", "name_tag_icon",  "timer_icon",
                                      "star_icon",        "bosspoints_icon"};
constexpr std::string_view openIcons[] = {"ctx_currency_icon", "ctx_material_icon", "ctx_stat_icon",
                                          "ctx_category_icon"};

template <class Icon>
std::string withIcons(std::string text, std::span<const std::string_view> names, const Icon& icon) {
  for (const auto name : names) {
    if (text.find('$') == text.npos) break;
    replaceAll(text, "$" + std::string(name) + "$", FormatIcon(icon(name)));
  }
  return text;
}
}  // namespace

std::string FormatIcon(std::string_view icon) { return "<img=" + std::string(icon) + "/>"; }
std::string ReplaceIconsInString(std::string text) {
  return withIcons(std::move(text), icons, [](std::string_view name) { return name; });
}

namespace {
std::string translateAndFill(std::string_view key, std::span<const TextArgument> arguments) {
  const std::string text = localisation().Translate(key);
  return arguments.empty() ? text : formatText(localisation().culture(), text, arguments);
}
}  // namespace

std::string L(std::string_view key, std::span<const TextArgument> arguments) {
  return ReplaceIconsInString(translateAndFill(key, arguments));
}
std::string LI(std::string_view key, std::string_view icon, std::span<const TextArgument> arguments) {
  return withIcons(translateAndFill(key, arguments), openIcons, [&](std::string_view) { return icon; });
}

std::string cleanName(std::string_view typed) {
  std::string name = replaceInvalidUtf8(typed);
  std::erase_if(name,
                [](unsigned char c) { return c < ' ' || c == 127 || c == '<' || c == '>' || c == '$'; });
  return std::string(trimmed(name, " "));
}

std::string ToLowerLoca(std::string text) {
  if (localisation().SelectedLanguage().Identifier == "Turkish") {
    replaceAll(text, "I", "ı");
    replaceAll(text, "İ", "i");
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
}  // namespace data
