#include "engine/picture/particles/range.h"

#include <charconv>

namespace {
bool readNumber(std::string_view text, float& number) {
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  return error == std::errc() && end == text.data() + text.size();
}
std::string write(float number) {
  char text[32];
  return {text, std::to_chars(text, text + sizeof text, number).ptr};
}
}  // namespace

bool Range::parse(std::string_view text) {
  const size_t comma = text.find(',');
  Range read;
  if (!readNumber(text.substr(0, comma), read.from)) return false;
  read.to = read.from;
  if (comma != text.npos && !readNumber(text.substr(comma + 1), read.to)) return false;
  *this = read;
  return true;
}

std::string Range::print() const { return from == to ? write(from) : write(from) + "," + write(to); }
