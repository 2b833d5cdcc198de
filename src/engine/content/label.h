#pragma once
#include <string>
#include <string_view>

// The text of a label in content: the key of a translated text or, in quotes, the text itself.
//   :SmartText HUD_BOSS_BATTLE      :SmartText "x2"
struct Label {
  std::string text;
  bool isKey = false;

  static constexpr bool readsQuotes = true;
  static constexpr std::string_view referencedKind() { return "text"; }
  bool parse(std::string_view written);
  std::string print() const;
};
