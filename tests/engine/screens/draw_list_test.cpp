#include "engine/screens/draw_list.h"

#include <gtest/gtest.h>

#include "engine/screens/sprite_resources.h"

namespace {
struct DrawLists : testing::Test {
  DrawList list;
  std::shared_ptr<const Sheet> icons = std::make_shared<Sheet>(8, 8), letters;
  struct Square {
    std::shared_ptr<const Sheet> sheet;
    float x;
    std::optional<Rect> clip = {};
  };

  // Draws squares with sides of 10 pixels. Returns their numbers, from 1, in the order in which they are
  // drawn.
  std::vector<uint32_t> draw(const std::vector<Square>& squares) {
    DrawListWriter writer(list);
    for (const Square& s : squares)
      writer.add({.sheet = s.sheet, .clip = s.clip, .count = 1, .bounds = {s.x, 0, 10, 10}});
    writer.arrange();
    for (uint32_t i = 1; i <= squares.size(); ++i) writer.nextVertices(1)->colour = i;
    std::vector<uint32_t> order;
    for (size_t i = 0; i < list.vertices.size(); i += 4) order.push_back(list.vertices[i].colour);
    return order;
  }
};
}  // namespace

TEST_F(DrawLists, DrawTheSameImageTogetherUnlessSomethingLiesBetween) {
  const auto order = draw({{icons, 0},
                           {letters, 0},
                           {icons, 10},  // touches the first two, but does not overlap them
                           {letters, 10},
                           {icons, 5}});  // covers all of them
  EXPECT_EQ(order, (std::vector<uint32_t>{1, 3, 2, 4, 5}));
  ASSERT_EQ(list.parts.size(), 3);
  EXPECT_EQ(list.parts[0].sheet, icons);
  EXPECT_EQ(list.parts[1].quads, 2);
  EXPECT_EQ(list.parts[2].sheet, icons);
}

TEST_F(DrawLists, GoOnWithTheImageThatWasDrawnLast) {
  const std::shared_ptr<const Sheet> face = std::make_shared<Sheet>(8, 8);
  // Two layers: first a face and an icon side by side, then letters and an icon that cover them.
  EXPECT_EQ(draw({{icons, 0}, {face, 20}, {letters, 0}, {icons, 20}}), (std::vector<uint32_t>{2, 1, 4, 3}));
  EXPECT_EQ(list.parts.size(), 3);
}

TEST_F(DrawLists, KeepPartsApartThatAreCutDifferently) {
  EXPECT_EQ(draw({{icons, 0, Rect{0, 0, 5, 5}}, {letters, 20}, {icons, 40}}),
            (std::vector<uint32_t>{1, 2, 3}));
  EXPECT_EQ(list.parts.size(), 3);
  EXPECT_EQ(list.parts[0].clip, (Rect{0, 0, 5, 5}));
}
