#pragma once
#include <functional>
#include <limits>
#include <vector>

#include "engine/screens/part.h"

// A window over contents that are larger than it: its first child. A finger drags them, they run on and come
// to rest, and spring back from their ends. The object needs a Mask if the rest is not to be seen.
class ScrollRect : public ScreenPart {
 public:
  bool horizontal = false, vertical = true;
  bool draggable = true;   // by the player
  bool springs = true;     // past its ends and back
  bool endless = false;    // its contents go on for ever
  float slowing = 0.135f;  // what is left of the speed after a second
  FIELDS(horizontal, vertical, draggable, springs, endless, slowing)

  SceneObject* content() const;
  Vector2 range() const;   // how far it can go, in units
  Vector2 offset() const;  // how far it has gone to the right and down
  void setOffset(Vector2);
  Vector2 position() const;  // 0 to 1: left to right, and below to above, as scroll bars count
  void setPosition(Vector2);
  void glideTo(Vector2 offset);  // until it is there, or the player drags
  bool isDragged() const { return m_dragged; }
  bool isMoving() const;

  float begins = -std::numeric_limits<float>::infinity();  // endless contents: the offset at their left end

  Vector2 velocity;  // units in a second
  void stop();

  Event<> dragBegins, dragEnds;
  Event<Vector2> dragMoves;  // by so many units since the last time
  Event<Vector2> scrolled;   // the position has changed to this

  bool covers(Vector2) const override { return draggable; }  // between its rows, too
  bool runs() const;                                         // too fast for anybody to aim at what passes
  void entered(const Touch&) override;                       // a finger stops what runs
  bool dragBegan(const Touch&) override;
  bool dragged(const Touch&) override;
  bool dragEnded(const Touch&) override;
  bool rolled(const Touch&) override;
  void disabled() override { m_dragged = false; }  // with a finger on it
  void lateUpdate() override;

 private:
  void moveBy(Vector2);
  float overscroll(float offset, float range) const;
  bool m_dragged = false;
  Vector2 m_wanted;  // the offset that the finger asks for, also past the ends
  Vector2 m_moved;   // in this frame
  Vector2 m_lastPosition{-1, -1};
  Vector2 m_lastOffset;
  float m_pace = 0;  // units in a second, whoever moves it
  std::optional<Vector2> m_goal;
  COMPONENT(ScrollRect)
};

// Lets a scrolled row of equal pages come to rest on one of them. A swift drag turns the page.
class ScrollPages : public ScreenPart {
 public:
  int pages = 0;     // 0: as many as the contents have children
  float swipe = 25;  // units in one move of the finger
  float speed = 4;   // 1 / seconds that it takes to come to rest
  Event<int> reached;
  FIELDS(pages, swipe, speed)

  int page() const { return m_page; }
  int count() const;
  void turnTo(int page, bool atOnce = false);

  void enabled() override;
  void update() override;

 private:
  float placeOf(int page) const;
  void onBegins();
  void onMoves(Vector2);
  void onEnds();
  int m_page = 0;
  float m_from = 0, m_way = 1, m_fastest = 0, m_sum = 0;  // m_way: how much of the turn is done
  COMPONENT(ScrollPages)
};

// A list of any length that makes only as many cells as can be seen, and uses them again. What the contents
// hold at first are the models for the cells; cell after cell takes the next one, unless somebody says which.
// Cells of the same width stand side by side, as many as fit; a wider one, such as a headline, has a row of
// its own. Each row is as high as its highest cell.
//   goods->model = [this](int index) { return m_rows[index].isHeadline ? 0 : 1; };
//   goods->fill = [this](SceneObject& cell, int index) { … };
//   goods->show(int(m_rows.size()));
class ScrollList : public ScreenPart {
 public:
  int count = 0;
  int columns = 0;  // at most so many; 0: as many as fit
  Vector2 gap{20, 20};
  float pad = 0;                         // before the first and behind the last
  std::vector<Ref<SceneObject>> sample;  // the models that are seen, again and again, where a screen is
                                         // looked at alone; without it each in its turn
  FIELDS(count, columns, gap, pad, sample)

  std::function<void(SceneObject& cell, int index)> fill;
  std::function<int(int index)> model;

  void show(int count);                // all are filled anew
  SceneObject* cell(int index) const;  // none if it cannot be seen
  float placeOf(int index);            // of its upper edge, for glideTo

  void created() override;
  void layOut() override;

 private:
  struct Cell {
    Ref<SceneObject> object;
    int model;
    int index;  // below zero: free
  };
  SceneObject* contents() const;
  int modelOf(int index) const;
  void placeCells();  // all of them, seen or not
  Cell& take(int index);
  void put(Cell&);
  std::vector<Ref<SceneObject>> m_models;
  std::vector<Cell> m_cells;
  std::vector<Rect> m_places;  // counted from the upper left corner
  COMPONENT(ScrollList)
};

// Contents that never end: a child that has left the window on one side comes back on the other.
class EndlessScroll : public ScreenPart {
 public:
  Event<> arranged;           // after each pass
  Event<SceneObject*> moved;  // this one stands for something else now
  FIELDS()
  void lateUpdate() override;
  void arrangeNow();
  COMPONENT(EndlessScroll)
};
