#pragma once
#include <vector>

#include "engine/screens/edges.h"
#include "engine/screens/part.h"

ENUM(Align, start, centre, end)

// Sets how much space its object requests in a row, column or grid. A value below 0 requests nothing.
class LayoutElement : public ScreenPart {
 public:
  float minWidth = -1, minHeight = -1;
  float preferredWidth = -1, preferredHeight = -1;
  // Weight for sharing the space left over in a row or column. 0: the object gets none; below 0: not set.
  float flexibleWidth = -1, flexibleHeight = -1;
  // Upper limits for the preferred size, even if a text or image of this object needs more space. 0 or less:
  // no limit.
  float maxWidth = -1, maxHeight = -1;
  int priority = 1;
  FIELDS(minWidth, minHeight, preferredWidth, preferredHeight, flexibleWidth, flexibleHeight, maxWidth,
         maxHeight, priority)

  SizeRequest sizeRequest(Axis) override;
  COMPONENT(LayoutElement)
};

// Base class of Row, Column and Grid, which arrange the children of their object. Other code can move a
// child, which then stays there until the layout changes.
class LayoutGroup : public ScreenPart {
 public:
  float gap = 0;
  Edges pad;

  bool arrangesChildren() const override { return true; }
  void enabled() override;  // makes the next layout arrange the children again

 protected:
  std::vector<SceneObject*> cells() const;
  float padding(Axis) const;
  // Whether `gap`, `pad` or `facts` have changed since the last call. `facts`: other numbers, such as the
  // children's sizes.
  bool hasArrangementChanged(Axis, std::vector<double>& facts);
  // Moves and resizes a child of this object along one axis.
  void placeChild(SceneObject&, Axis, float fromLeftOrTop, float length) const;

 private:
  std::vector<double> m_facts[2];
};

class LineGroup : public LayoutGroup {
 public:
  Align align = Align::centre;  // where the cells lie along the row or column, if they do not fill it
  // Alignment across the row or column: vertical in a row, horizontal in a column.
  Align across = Align::centre;

  SizeRequest sizeRequest(Axis) override;
  void arrange(Axis) override;

 protected:
  explicit LineGroup(Axis main) : m_main(main) {}

 private:
  void arrangeAlong(const std::vector<SceneObject*>&);
  void arrangeAcross(const std::vector<SceneObject*>&);
  const Axis m_main;
};

class Row : public LineGroup {
 public:
  Row() : LineGroup(Axis::Across) {}
  FIELDS(gap, pad, align, across)
  COMPONENT(Row)
};

class Column : public LineGroup {
 public:
  Column() : LineGroup(Axis::Up) { align = Align::start; }
  FIELDS(gap, pad, align, across)
  COMPONENT(Column)
};

// Arranges its children in rows from the top. All rows begin at the same left edge, even a shorter last one.
class Grid : public LayoutGroup {
 public:
  int columns = 0;    // 0: as many as fit
  float rowGap = -1;  // distance between two rows; below 0: `gap` is used
  // Width and height of all cells. If one of them is 0, each cell has the width or height that it requests.
  // With a height below 0, the rows share the height of the grid.
  Vector2 cell;
  FIELDS(columns, gap, rowGap, cell, pad)

  int columnsIn(float width) const;
  SizeRequest sizeRequest(Axis) override;
  void arrange(Axis) override;

 private:
  Vector2 sizeOfCell(SceneObject&) const;
  std::vector<float> rowHeights(const std::vector<SceneObject*>&, int columns) const;
  COMPONENT(Grid)
};
