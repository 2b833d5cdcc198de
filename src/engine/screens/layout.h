#pragma once
#include <vector>

#include "engine/screens/edges.h"
#include "engine/screens/part.h"

ENUM(Align, start, centre, end)

// What a row, column or grid above should know of this object, beyond the size that it has.
class LayoutElement : public ScreenPart {
 public:
  float minWidth = -1, minHeight = -1;
  float preferredWidth = -1, preferredHeight = -1;
  float flexibleWidth = -1, flexibleHeight = -1;  // its share of the room that is left
  float maxWidth = -1, maxHeight = -1;            // caps what its text or image would like
  int priority = 1;
  FIELDS(minWidth, minHeight, preferredWidth, preferredHeight, flexibleWidth, flexibleHeight, maxWidth,
         maxHeight, priority)

  SizeRequest sizeRequest(Axis) override;
  COMPONENT(LayoutElement)
};

// Arranges its children, except free ones, each time one of them asks for another size, comes or goes. In
// between they may be moved. Switched off and on it arranges them anew.
class LayoutGroup : public ScreenPart {
 public:
  float gap = 0;
  Edges pad;

  bool arranges() const override { return true; }
  void enabled() override;

 protected:
  std::vector<SceneObject*> cells() const;
  float padding(Axis) const;
  // Whether anything that the arrangement depends on differs from the last one along this axis.
  bool changed(Axis, std::vector<double> facts);
  // Lays a child between two places, counted from the left or from the top.
  void span(SceneObject&, Axis, float from, float length) const;

 private:
  std::vector<double> m_facts[2];
};

class LineGroup : public LayoutGroup {
 public:
  Align align = Align::centre;   // of all together, along the line
  Align across = Align::centre;  // of each, across it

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

// Rows from the top, each as high as its highest cell and centred.
class Grid : public LayoutGroup {
 public:
  int columns = 0;    // 0: as many as fit
  float rowGap = -1;  // below zero: as `gap`
  Vector2 cell;       // zero: each cell keeps its own size
  FIELDS(columns, gap, rowGap, cell, pad)

  int columnsIn(float width) const;
  SizeRequest sizeRequest(Axis) override;
  void arrange(Axis) override;

 private:
  Vector2 sizeOfCell(SceneObject&) const;
  std::vector<float> rowHeights(const std::vector<SceneObject*>&, int columns) const;
  COMPONENT(Grid)
};
