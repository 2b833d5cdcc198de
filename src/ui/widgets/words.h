#pragma once
#include <string>

#include "data/localisation/localisation_utility.h"

namespace PlayerView {
inline namespace LocaliseTextExtensions {
// Writes a text on a SmartText or SuperButton, and translates it again when the language changes:
//   say(*District, "DISTRICT_NUMBER", floor + 1);
template <class Label, class... Arguments>
void say(Label& label, std::string key, Arguments... arguments) {
  static_assert((!std::is_same_v<Arguments, std::string_view> && ...), "it may be gone by then");
  label.setTranslatedText(
      [key = std::move(key), ... arguments = std::move(arguments)] { return data::L(key, arguments...); });
}
}  // namespace LocaliseTextExtensions
}  // namespace PlayerView
