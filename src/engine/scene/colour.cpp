#include "engine/scene/colour.h"

#include <algorithm>
#include <charconv>
#include <map>
#include <stdexcept>

#include "engine/formats/utf8.h"

namespace {
std::map<std::string, Colour, std::less<>>& coloursByName() {
  static std::map<std::string, Colour, std::less<>> colours;
  return colours;
}
}  // namespace

bool Colour::parse(std::string_view text) {
  if (const auto known = coloursByName().find(text); known != coloursByName().end()) {
    *this = known->second;
    return true;
  }
  if (text.starts_with('#')) text.remove_prefix(1);
  uint32_t value = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value, 16);
  if (error != std::errc() || end != text.data() + text.size() || (text.size() != 6 && text.size() != 8))
    return false;
  if (text.size() == 6) value = value << 8 | 0xff;
  const auto part = [value](int shift) { return static_cast<float>(value >> shift & 0xff) / 255; };
  *this = {part(24), part(16), part(8), part(0)};
  return true;
}

uint32_t Colour::bytes() const {
  const auto part = [](float v) {
    return static_cast<uint32_t>(std::clamp(v, 0.0f, 1.0f) * 255 + 0.5);  // faster than std::lround()
  };
  return part(r) | part(g) << 8 | part(b) << 16 | part(a) << 24;
}

Colour Colour::fromBytes(uint32_t value) {
  const auto part = [value](int shift) { return static_cast<float>(value >> shift & 0xff) / 255; };
  return {part(0), part(8), part(16), part(24)};
}

std::string Colour::print() const {
  std::string text;
  for (const float part : {r, g, b, a}) {
    const auto value = static_cast<unsigned>(std::clamp(part, 0.0f, 1.0f) * 255);
    text += "0123456789abcdef"[value >> 4];
    text += "0123456789abcdef"[value & 15];
  }
  if (text.ends_with("ff")) text.resize(6);
  return text;
}

Colour Colour::named(std::string_view nameInStyleFile) {
  const auto known = coloursByName().find(nameInStyleFile);
  if (known == coloursByName().end())
    throw std::invalid_argument("content/style.txt has no colour " + std::string(nameInStyleFile));
  return known->second;
}

void Colour::setNamed(std::string_view name, Colour colour) {
  coloursByName().insert_or_assign(std::string(name), colour);
}

std::string ColorUtil::ToHexString(Colour colour) {
  colour.a = 1;
  return upperCase(colour.print());
}
