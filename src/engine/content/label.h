#pragma once
#include <string>
#include <string_view>

// A label's text in content: a text's key, or the text itself in quotes.
struct Label {
  std::string text;
  bool isKey = false;

  static constexpr bool readsQuotes = true;
  static constexpr std::string_view kindOfName() { return "text"; }
  bool parse(std::string_view written);
  std::string print() const;
};
