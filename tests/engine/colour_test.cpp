#include "engine/scene/colour.h"

#include <gtest/gtest.h>

TEST(Colour, IsParsedAndPrinted) {
  Colour::setNamed("test-gold", {1, 0.5f, 0, 1});
  for (auto [text, printed] : std::initializer_list<std::pair<const char*, const char*>>{
           {"test-gold", "ff7f00"}, {"#2b1a3d", "2b1a3d"}, {"2b1a3d80", "2b1a3d80"}}) {
    Colour colour;
    EXPECT_TRUE(colour.parse(text)) << text;
    EXPECT_EQ(colour.print(), printed);
  }
  for (const char* wrong : {"", "#", "fff", "no-such-name", "2b1a3dzz", "2b1a3d 0"}) {
    Colour colour{0, 0, 0, 0};
    EXPECT_FALSE(colour.parse(wrong)) << wrong;
    EXPECT_EQ(colour, (Colour{0, 0, 0, 0}));
  }
  EXPECT_THROW(Colour::named("no-such-name"), std::invalid_argument);
}
