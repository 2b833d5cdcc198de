#include "engine/screens/scroll.h"

#include "engine/screens/controls.h"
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

TEST_F(Scrolls, GoOnAfterTheFingerLeavesAndSpringBackAtTheEnd) {
  frame();
  EXPECT_EQ(scroll.position().y, 1);
  fling(800, 400);
  EXPECT_NEAR(scroll.offset().y, 440, 40);
  EXPECT_GT(scroll.velocity.y, 100);
  EXPECT_TRUE(canvas.isScrolling());
  rest();
  EXPECT_FALSE(canvas.isScrolling());
  const float reached = scroll.offset().y;
  EXPECT_GT(reached, 600);
  EXPECT_LT(reached, 2000);

  fling(100, 900);
  fling(100, 900);
  fling(100, 900);
  // The list is pulled beyond its upper end, but less far than the finger has moved.
  EXPECT_LT(scroll.offset().y, 0);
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
  press(200, 500);  // a finger touches the list while it glides, and stops it
  const float stopped = scroll.offset().y;
  frame();
  EXPECT_EQ(scroll.offset().y, stopped);
}

// A tap on a scrolling list only stops the list: the player could not aim at a button.
TEST_F(Scrolls, StopAtATapWithoutAClick) {
  int bought = 0;
  Button& row = plate("Row", {0, 0, 400, 3000}, &inner).add<Button>();
  const Subscription hold = row.onClick.connect([&] { ++bought; });
  frame();
  fling(800, 400);
  tap(200, 500);
  EXPECT_EQ(bought, 0);
  const float caught = scroll.offset().y;
  for (int i = 0; i < 10; ++i) frame();
  EXPECT_EQ(scroll.offset().y, caught);
  tap(200, 500);
  EXPECT_EQ(bought, 1);
  fling(800, 400);
  fling(800, 400);
  EXPECT_GT(scroll.offset().y, caught + 800);
  rest();

  row.spends = true;
  for (int i = 0; i < 30; ++i) frame();
  fling(400, 800);
  tap(200, 500), tap(200, 500);
  EXPECT_EQ(bought, 1) << "a double tap must not buy what happens to be there when the list stops";
  for (int i = 0; i < 28; ++i) frame();
  tap(200, 500);
  EXPECT_EQ(bought, 2);
}

// Somebody opens a screen and swipes at once. The swipe begins on a button that is too new to be tapped.
TEST_F(Scrolls, CanBeDraggedOnButtonsThatStillIgnoreTaps) {
  int bought = 0;
  Button& row = plate("Row", {0, 0, 400, 3000}, &inner).add<Button>();
  row.spends = true;
  const Subscription hold = row.onClick.connect([&] { ++bought; });
  frame();
  fling(800, 400);
  EXPECT_GT(scroll.offset().y, 400);
  EXPECT_FALSE(nodeOf(row.object()).isGrey) << "the swipe was no tap that the button has refused";
  EXPECT_EQ(bought, 0);
}

TEST_F(Scrolls, GoOnAtTheSpeedOfTheFinger) {
  frame();
  press(200, 800);
  for (int y = 750; y >= 550; y -= 50) move(200, float(y));
  const float before = scroll.offset().y;
  input().moved(at(200, 500));  // the finger moves and is lifted in the same frame
  input().released(at(200, 500));
  frame();
  EXPECT_NEAR(scroll.offset().y - before, 50, 1);
  frame();
  EXPECT_GT(scroll.offset().y - before, 60);
}

TEST_F(Scrolls, CanBeDraggedAtGapsBetweenTheirRows) {
  for (SceneObject* empty : {&window, &inner}) empty->findHere<Image>()->setEnabled(false);
  plate("Row", {0, 0, 400, 100}, &inner);
  frame();
  fling(800, 400);
  EXPECT_GT(scroll.offset().y, 400);
  scroll.draggable = false;
  EXPECT_EQ(objectAt(at(200, 800)), nullptr) << "a list that cannot be dragged must let touches through";
}

TEST_F(Scrolls, TheWheelMovesOnlyTheInnermostList) {
  SceneObject& small = plate("Small", {0, 500, 400, 500}, &inner);
  plate("Rows", {0, 0, 400, 900}, &small);
  auto& innermost = small.add<ScrollRect>();
  frame();
  const auto roll = [&](float y, int notches) {
    for (int i = 0; i < notches; ++i) input().wheelTurned(at(200, y), {0, 1});
    for (int i = 0; i < 60; ++i) frame();
  };
  roll(700, 1);
  EXPECT_FLOAT_EQ(innermost.offset().y, 100);
  roll(700, 9);
  EXPECT_FLOAT_EQ(innermost.offset().y, 400);
  EXPECT_EQ(scroll.offset().y, 0);
  roll(50, 2);
  EXPECT_FLOAT_EQ(scroll.offset().y, 200);
}

TEST_F(Scrolls, ListsReuseTheirCells) {
  inner.findHere<Image>()->setEnabled(false);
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
  for (float y = 0; y < scroll.maxOffset().y; y += 333) {
    scroll.setOffset({0, y});
    frame();
    for (int i = 0; i < 200; ++i) {
      const float top = list.topOfCell(i) - scroll.offset().y;
      EXPECT_EQ(bool(list.cell(i)), top < 1000 && top > -100) << i;
      if (list.cell(i)) EXPECT_EQ(shown[list.cell(i)], i);
    }
  }
  EXPECT_LE(inner.children().size(), 1 + 2 * 10);
  list.show(3);
  frame();
  EXPECT_EQ(list.cell(3), nullptr);
}

TEST_F(Scrolls, ListsPutHeadlinesBetweenTheirCells) {
  inner.findHere<Image>()->setEnabled(false);
  SceneObject& headline = plate("Headline", {0, 0, 400, 90}, &inner);
  plate("Card", {0, 0, 120, 200}, &inner);
  auto& list = window.add<ScrollList>();
  int between = 5;
  list.model = [&](int index) { return index % between == 0 ? 0 : 1; };
  list.show(62);
  frame();
  const auto place = [&](int index) { return seen(*list.cell(index)); };
  EXPECT_EQ(place(0), (Rect{0, 0, 400, 90}));
  EXPECT_EQ(place(1), (Rect{0, 110, 120, 200}));
  EXPECT_EQ(place(3), (Rect{280, 110, 120, 200}));
  EXPECT_EQ(place(4), (Rect{0, 330, 120, 200}));
  EXPECT_EQ(place(5), (Rect{0, 550, 400, 90}));
  EXPECT_EQ(list.topOfCell(60), 12 * 550);
  EXPECT_EQ(sizeOf(inner).y, 12 * 550 + 90 + 20 + 200);
  EXPECT_LT(inner.children().size(), 2 + 12);  // objects exist only for visible cells

  between = 3;  // every third cell is a headline now, so some cells that were cards become headlines
  list.show(62);
  frame();
  EXPECT_EQ(place(3), (Rect{0, 330, 400, 90}));
  EXPECT_EQ(place(5), (Rect{140, 440, 120, 200}));

  setSize(window, {560, 1000});  // on a wide tablet, a row holds more cards
  setSize(inner, {560, sizeOf(inner).y});
  setSize(headline, {560, 90});
  between = 5;
  list.show(62);
  frame();
  EXPECT_EQ(place(4).x - place(1).x, 420);
  EXPECT_EQ(place(4).y, 110);
}

TEST_F(Scrolls, EndlessOnesAlwaysCoverTheScreen) {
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

TEST_F(Scrolls, StopAtWholePages) {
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
  drag(-100, 20);  // a slow drag over less than half a page
  EXPECT_EQ(pages.page(), 0);
  drag(-100, 2);
  EXPECT_EQ(pages.page(), 1);
  EXPECT_FLOAT_EQ(scroll.position().x, 0.5f);
  drag(-300, 30);
  EXPECT_EQ(pages.page(), 2);
  drag(-100, 2);
  EXPECT_EQ(reached, "00122");
  input().wheelTurned(at(200, 500), {0, -1});  // the mouse wheel turns pages too
  for (int i = 0; i < 15; ++i) frame();
  EXPECT_EQ(pages.page(), 1);

  pages.turnTo(2);
  frame();
  press(300, 500), move(500, 500), release(500, 500);
  for (int i = 0; i < 15; ++i) frame();
  EXPECT_EQ(pages.page(), 2) << "a swipe does nothing while the page turns by itself";
  EXPECT_FLOAT_EQ(scroll.position().x, 1);
}
