#pragma once
#include <cstdint>
#include <string>
#include <string_view>

// A colour: red, green, blue and opacity from 0 to 1. The values are sRGB, as in image files.
struct Colour {
  float r = 1, g = 1, b = 1, a = 1;

  static constexpr std::string_view form = "a colour's name or six digits";
  // Reads a name from content/style.txt, or digits such as #ffc62e. Returns false if the text is neither.
  bool parse(std::string_view);
  // Returns eight hexadecimal digits, such as ffc62e80, or only six if the colour is opaque.
  std::string print() const;
  uint32_t bytes() const;  // red in the lowest byte, opacity in the highest
  static Colour fromBytes(uint32_t);

  // Returns the colour with this name in content/style.txt; throws if there is none.
  static Colour named(std::string_view nameInStyleFile);
  static void setNamed(std::string_view name, Colour);

  Colour faded(float alpha) const { return {r, g, b, a * alpha}; }
  friend Colour operator+(Colour x, Colour y) { return {x.r + y.r, x.g + y.g, x.b + y.b, x.a + y.a}; }
  friend Colour operator-(Colour x, Colour y) { return {x.r - y.r, x.g - y.g, x.b - y.b, x.a - y.a}; }
  friend Colour operator*(Colour x, float f) { return {x.r * f, x.g * f, x.b * f, x.a * f}; }
  friend Colour operator*(Colour x, Colour tint) {
    return {x.r * tint.r, x.g * tint.g, x.b * tint.b, x.a * tint.a};
  }
  friend bool operator==(Colour, Colour) = default;
};

namespace ColorUtil {
std::string ToHexString(Colour);  // returns six hexadecimal digits without the opacity, such as FFC62E
}
