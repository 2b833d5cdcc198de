#include "engine/screens/layout.h"

#include "engine/screens/image.h"
#include "screen_fixture.h"

using Layout = ScreenTest;

TEST_F(Layout, ScreensFitEveryPhone) {
  struct Case {
    int width, height;
    Vector2 size;  // in design pixels (a phone is 1242 wide)
  };
  for (const Case& c : {Case{1242, 2208, {1242, 2208}}, Case{1080, 1920, {1242, 2208}},
                        Case{1080, 2520, {1242, 2898}}, Case{1536, 2048, {1656, 2208}}}) {
    screen().resize(c.width, c.height);
    frame();
    EXPECT_NEAR(sizeOf(top).x, c.size.x, 0.01) << c.width << " x " << c.height;
    EXPECT_NEAR(sizeOf(top).y, c.size.y, 0.01) << c.width << " x " << c.height;
  }
}

TEST_F(Layout, RowsDistributeTheirWidth) {
  SceneObject& row = box(top, "Row", {100, 200, 600, 100});
  Row& group = row.add<Row>();
  group.gap = 10;
  group.pad = {20, 0, 20, 0};
  SceneObject &a = box(row, "A", {0, 0, 100, 50}), &b = box(row, "B", {0, 0, 200, 100}),
              &c = box(row, "C", {0, 0, 60, 20});
  c.rect->free = true;
  frame();
  // The row centres A and B. It does not move C, because `c.rect->free` is set.
  EXPECT_EQ(seen(a), (Rect{245, 225, 100, 50}));
  EXPECT_EQ(seen(b), (Rect{355, 200, 200, 100}));
  EXPECT_EQ(seen(c), (Rect{100, 200, 60, 20}));

  b.add<LayoutElement>().flexibleWidth = 1;
  EXPECT_EQ(seen(b), (Rect{355, 200, 200, 100}));  // a new size applies from the next frame on
  layOutCanvasNow(b);
  EXPECT_EQ(seen(b), (Rect{230, 200, 450, 100}));  // layOutCanvasNow() applies the new size at once

  auto& shrinks = a.add<LayoutElement>();
  shrinks.minWidth = 50;
  shrinks.preferredWidth = 1000;
  b.findHere<LayoutElement>()->flexibleWidth = -1;
  frame();
  EXPECT_EQ(seen(b), (Rect{480, 200, 200, 100}));
  EXPECT_EQ(seen(a), (Rect{120, 225, 350, 50}));
  shrinks.maxWidth = 120;
  shrinks.minWidth = 0;
  frame();
  EXPECT_EQ(seen(a).width, 120);
}

TEST_F(Layout, ArrangesObjectsOnlyAfterAChange) {
  SceneObject& column = box(top, "Column", {0, 0, 100, 400});
  auto& group = column.add<Column>();
  SceneObject &a = box(column, "A", {0, 0, 100, 50}), &b = box(column, "B", {0, 0, 100, 50});
  frame();
  setAnchoredPosition(a, anchoredPosition(a) + Vector2{0, -7});
  frame();
  // `a` stays where it was moved to: moving a child does not make the column arrange its children again.
  EXPECT_EQ(seen(a).y, 7);

  group.setEnabled(false);
  group.setEnabled(true);
  frame();
  EXPECT_EQ(seen(a).y, 0);

  a.setActive(false);
  frame();
  EXPECT_EQ(seen(b).y, 0);
  a.setActive(true);
  a.setSiblingIndex(1);
  frame();
  EXPECT_EQ(seen(a).y, 50);
}

TEST_F(Layout, ColumnsGrowWithTheirContents) {
  SceneObject& list = box(top, "List", {0, 0, 300, 0});
  list.rect->grows = true;
  list.rect->pivot = {0.5f, 1};
  auto& column = list.add<Column>();
  column.gap = 5;
  column.pad = {0, 10, 0, 10};
  SceneObject& grid = box(list, "Grid", {0, 0, 250, 0});
  grid.rect->grows = true;
  auto& cells = grid.add<Grid>();
  cells.columns = 2;
  cells.gap = 10;
  for (int i = 0; i < 5; ++i) box(grid, std::to_string(i), {0, 0, 100, 40});
  SceneObject& last = box(list, "Last", {0, 0, 100, 30});
  frame();
  EXPECT_EQ(sizeOf(list), (Vector2{210, 10 + 140 + 5 + 30 + 10}));
  EXPECT_EQ(seen(*grid.child("3")).y, 10 + 50);
  EXPECT_EQ(seen(*grid.child("4")).x, seen(*grid.child("0")).x);
  EXPECT_EQ(seen(last).y, 155);
}

TEST_F(Layout, RowsOfAGridCanShareItsHeight) {
  SceneObject& grid = box(top, "Grid", {0, 0, 210, 320});
  auto& cells = grid.add<Grid>();
  cells.columns = 2;
  cells.gap = 10;
  cells.cell = {100, -1};
  for (int i = 0; i < 5; ++i) box(grid, std::to_string(i), {0, 0, 100, 40});
  frame();
  EXPECT_EQ(seen(*grid.child("4")), (Rect{0, 220, 100, 100}));
  setSize(grid, {210, 620});
  frame();
  EXPECT_EQ(sizeOf(*grid.child("4")), (Vector2{100, 200}));
}

TEST_F(Layout, RectanglesFollowWorldPositionsScalesAndSizes) {
  SceneObject& panel = box(top, "Panel", {100, 100, 400, 400});
  SceneObject& mark = box(panel, "Mark", {0, 0, 40, 40});
  frame();
  mark.setPosition(canvas.fromViewport({0.5f, 0.5f}));
  frame();
  EXPECT_EQ(seen(mark), (Rect{601, 1084, 40, 40}));
  mark.setParent(top);  // `mark` gets another parent, but must stay where it is on the screen
  frame();
  EXPECT_EQ(seen(mark), (Rect{601, 1084, 40, 40}));

  panel.setLocalScale({0.5f, 0.5f, 1});
  EXPECT_EQ(seen(panel), (Rect{200, 200, 200, 200}));
  setSize(panel, {100, 400});
  EXPECT_EQ(seen(panel), (Rect{275, 200, 50, 200}));
  EXPECT_EQ(canvas.toViewport(centreOf(panel)), (Vector2{300.0f / 1242, 1 - 300.0f / 2208}));
}
