#pragma once
#include <string>

#include "engine/fields/numbers.h"

namespace data {
// A count of things that the game handles one by one. At most 1000, because too many would freeze the game.
struct SmallCount {
  SmallCount(int count = 0) : m_count(count) {}
  operator int() const { return m_count; }

  static constexpr std::string_view form = "a whole number from 0 to 1000";
  std::string print() const { return numberText(m_count); }
  bool parse(std::string_view text) { return parseNumber(text, m_count) && m_count >= 0 && m_count <= 1000; }

 private:
  int m_count = 0;
};
}  // namespace data
