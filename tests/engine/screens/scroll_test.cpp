#include "engine/screens/scroll.h"

#include "touch_fixture.h"

namespace {
class Scrolls : public TouchTest {
 protected:
  SceneObject& window = plate("Window", {0, 0, 400, 1000});
  SceneObject& inner = plate("Inner", {0, 0, 400, 3000}, &window);
  ScrollRect& scroll = window.add<ScrollRect>();
  void fling(float from, float to) {
    press(200, from);
    for (int i = 1; i <= 4; ++i) move(200, from + (to - from) * float(i) / 4);
    release(200, to);
  }
  void rest() {
    for (int i = 0; i < 400 && (scroll.isMoving() || i < 2); ++i) frame();
  }
};
}  // namespace

TEST_F(Scrolls, RunOnAndSpringBack) {
  frame();
  EXPECT_EQ(scroll.position().y, 1);
  fling(800, 400);
  EXPECT_NEAR(scroll.offset().y, 440, 40);
  EXPECT_GT(scroll.velocity.y, 100);
  rest();
  const float reached = scroll.offset().y;
  EXPECT_GT(reached, 600);
  EXPECT_LT(reached, 2000);

  fling(100, 900);
  fling(100, 900);
  fling(100, 900);
  EXPECT_LT(scroll.offset().y, 0);  // beyond the end, but less than the finger
  EXPECT_GT(scroll.offset().y, -1000);
  for (int i = 0; i < 60; ++i) frame();
  EXPECT_EQ(scroll.offset().y, 0);

  scroll.draggable = false;
  fling(800, 400);
  EXPECT_EQ(scroll.offset().y, 0);
  scroll.draggable = true;
  scroll.glideTo({0, 1500});
  rest();
  EXPECT_EQ(scroll.position().y, 0.25f);
  scroll.glideTo({0, 0});
  frame();
  press(200, 500);  // the player's finger wins
  const float stopped = scroll.offset().y;
  frame();
  EXPECT_EQ(scroll.offset().y, stopped);
}

TEST_F(Scrolls, ListsUseTheirCellsAgain) {
  inner.find<Image>()->setEnabled(false);
  plate("Cell", {0, 0, 180, 100}, &inner);
  auto& list = window.add<ScrollList>();
  list.columns = 2;
  list.pad = 10;
  std::map<SceneObject*, int> shown;
  list.fill = [&](SceneObject& cell, int index) { shown[&cell] = index; };
  list.count = 200;
  frame();
  frame();
  EXPECT_EQ(sizeOf(inner).y, 20 + 100 * 120 - 20);
  EXPECT_EQ(seen(*list.cell(3)), (Rect{210, 130, 180, 100}));
  for (float y = 0; y < scroll.range().y; y += 333) {
    scroll.setOffset({0, y});
    frame();
    for (int i = 0; i < 200; ++i) {
      const float top = list.placeOf(i) - scroll.offset().y;
      EXPECT_EQ(bool(list.cell(i)), top < 1000 && top > -100) << i;
      if (list.cell(i)) EXPECT_EQ(shown[list.cell(i)], i);
    }
  }
  EXPECT_LE(inner.children().size(), 1 + 2 * 10);
  list.show(3);
  frame();
  EXPECT_EQ(list.cell(3), nullptr);
}

TEST_F(Scrolls, ARoadGoesOnForEver) {
  scroll.vertical = false;
  scroll.horizontal = scroll.endless = true;
  setSize(inner, {800, 1000});
  scroll.setOffset({});
  SceneObject &a = plate("A", {0, 0, 400, 1000}, &inner), &b = plate("B", {400, 0, 400, 1000}, &inner);
  auto& road = window.add<EndlessScroll>();
  std::string moves;
  const auto hold = road.moved.connect([&](SceneObject* which) { moves += which->name; });
  frame();
  const auto covered = [&] {
    return std::min(seen(a).x, seen(b).x) <= 0 && std::max(seen(a).x, seen(b).x) >= 0;
  };
  for (const float step : {150.0f, -150.0f}) {
    for (int i = 0; i < 12; ++i) {
      scroll.setOffset({scroll.offset().x + step, 0});
      frame();
      EXPECT_TRUE(covered()) << scroll.offset().x;
    }
  }
  EXPECT_EQ(moves, "ABABBABA");
}

TEST_F(Scrolls, PagesComeToRest) {
  scroll.vertical = false;
  scroll.horizontal = true;
  setSize(inner, {1200, 1000});
  scroll.setOffset({});
  auto& pages = window.add<ScrollPages>();
  pages.pages = 3;
  std::string reached;
  const auto hold = pages.reached.connect([&](int page) { reached += std::to_string(page); });
  frame();
  const auto drag = [&](float by, int steps) {
    press(200, 500);
    for (int i = 1; i <= steps; ++i) move(200 + by * float(i) / float(steps), 500);
    release(200 + by, 500);
    for (int i = 0; i < 15; ++i) frame();
  };
  drag(-100, 20);  // slowly, not half-way
  EXPECT_EQ(pages.page(), 0);
  drag(-100, 2);
  EXPECT_EQ(pages.page(), 1);
  EXPECT_FLOAT_EQ(scroll.position().x, 0.5f);
  drag(-300, 30);
  EXPECT_EQ(pages.page(), 2);
  drag(-100, 2);
  EXPECT_EQ(reached, "0122");
}
