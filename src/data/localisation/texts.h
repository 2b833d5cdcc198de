#pragma once
#include <span>
#include <string>
#include <string_view>

#include "engine/formats/text.h"

namespace data {
// A text in the player's language, its {0}, {1} … filled with the arguments:
//   L("HUD_UI_ENEMY_COUNTER", 14)
// Other places, as $Amount$, are filled by whoever shows the text. $sc_icon$ and other icons become pictures.
std::string L(std::string_view key, std::span<const TextArgument> arguments);
template <class... Arguments>
std::string L(std::string_view key, const Arguments&... arguments) {
  const std::array<TextArgument, sizeof...(arguments)> all{arguments...};
  return L(key, std::span<const TextArgument>(all));
}

// The same for texts that leave open which icon they show: $ctx_currency_icon$ and the like become this one.
std::string LI(std::string_view key, std::string_view icon, std::span<const TextArgument> arguments);
template <class... Arguments>
std::string LI(std::string_view key, std::string_view icon, const Arguments&... arguments) {
  const std::array<TextArgument, sizeof...(arguments)> all{arguments...};
  return LI(key, icon, std::span<const TextArgument>(all));
}

std::string FormatIcon(std::string_view icon);  // as a picture within a text
std::string ReplaceIconsInString(std::string text);

// For places as $Amount$.
void replaceAll(std::string& text, std::string_view token, std::string_view by);

// What somebody is called, without what a text would take for a tag, an icon or a new line.
std::string cleanName(std::string_view typed);

std::string ToLowerLoca(std::string text);           // in Turkish I becomes ı
std::string CapitaliseFirst(std::string_view text);  // Each Word Begins Like This
}  // namespace data
