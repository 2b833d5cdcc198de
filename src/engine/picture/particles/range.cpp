#include "engine/picture/particles/range.h"

#include "engine/fields/numbers.h"

bool Range::parse(std::string_view text) {
  const size_t comma = text.find(',');
  Range read;
  if (!parseNumber(text.substr(0, comma), read.from)) return false;
  read.to = read.from;
  if (comma != text.npos && !parseNumber(text.substr(comma + 1), read.to)) return false;
  *this = read;
  return true;
}

std::string Range::print() const {
  return from == to ? numberText(from) : numberText(from) + "," + numberText(to);
}
