#pragma once
#include <string>
#include <string_view>

// What an authored label shows: a bare word is the key of a text, quoted words stand as they are.
//   :Text HUD_BOSS_BATTLE      :Text "x2"
struct Label {
  std::string text;
  bool isKey = false;

  static constexpr bool readsQuotes = true;
  static constexpr std::string_view nameKind() { return "text"; }
  bool parse(std::string_view written);
  std::string print() const;
};
