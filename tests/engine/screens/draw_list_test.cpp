#include "engine/screens/draw_list.h"

#include <gtest/gtest.h>

#include "engine/screens/sprite_resources.h"

namespace {
struct DrawLists : testing::Test {
  DrawList list;
  std::shared_ptr<const Sheet> icons = std::make_shared<Sheet>(8, 8), letters;

  // Adds a square with sides of 10 pixels. Its colour tells the squares apart.
  void add(const std::shared_ptr<const Sheet>& sheet, float x, uint32_t colour,
           std::optional<Rect> clip = {}) {
    ScreenVertex* corner = list.add(sheet, clip, 1);
    for (const Vector2 at : {Vector2{x, 0}, {x + 10, 0}, {x + 10, 10}, {x, 10}})
      *corner++ = {.at = at, .colour = colour};
  }
  std::vector<uint32_t> order() const {
    std::vector<uint32_t> colours;
    for (size_t i = 0; i < list.vertices.size(); i += 4) colours.push_back(list.vertices[i].colour);
    return colours;
  }
};
}  // namespace

TEST_F(DrawLists, DrawTheSameImageTogetherUnlessSomethingLiesBetween) {
  add(icons, 0, 1);
  add(letters, 0, 2);
  add(icons, 10, 3);  // touches the first two, but does not overlap them
  add(letters, 10, 4);
  add(icons, 5, 5);  // covers all of them
  list.joinParts();
  EXPECT_EQ(order(), (std::vector<uint32_t>{1, 3, 2, 4, 5}));
  ASSERT_EQ(list.parts.size(), 3);
  EXPECT_EQ(list.parts[0].sheet, icons);
  EXPECT_EQ(list.parts[1].quads, 2);
  EXPECT_EQ(list.parts[2].sheet, icons);
}

TEST_F(DrawLists, KeepPartsApartThatAreCutDifferently) {
  add(icons, 0, 1, Rect{0, 0, 5, 5});
  add(letters, 20, 2);
  add(icons, 40, 3);
  list.joinParts();
  EXPECT_EQ(order(), (std::vector<uint32_t>{1, 2, 3}));
  EXPECT_EQ(list.parts.size(), 3);
  EXPECT_EQ(list.parts[0].clip, (Rect{0, 0, 5, 5}));
}
