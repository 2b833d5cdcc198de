#include "engine/screens/edges.h"

#include <charconv>

#include "engine/fields/numbers.h"

bool Edges::parse(std::string_view text) {
  float numbers[4];
  size_t count = 0;
  while (count < 4) {
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), numbers[count++]);
    if (error != std::errc()) return false;
    text.remove_prefix(end - text.data());
    if (text.empty()) break;
    if (text[0] != ',') return false;
    text.remove_prefix(1);
  }
  if (!text.empty() || (count != 1 && count != 4)) return false;
  const bool same = count == 1;
  *this = {numbers[0], numbers[same ? 0 : 1], numbers[same ? 0 : 2], numbers[same ? 0 : 3]};
  return true;
}

std::string Edges::print() const {
  std::string text;
  for (const float edge : {left, top, right, bottom}) text += (text.empty() ? "" : ",") + numberText(edge);
  return text;
}
