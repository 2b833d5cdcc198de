#pragma once
#include <functional>
#include <limits>
#include <vector>

#include "engine/screens/part.h"

// Lets the player scroll the object's first child. A Mask on the object must hide what lies outside.
//
// Lengths are in design pixels (a phone is 1242 wide).
class ScrollRect : public ScreenPart {
 public:
  bool horizontal = false, vertical = true;
  bool draggable = true;   // whether the player can move the content
  bool springs = true;     // whether the content can be dragged beyond its ends
  bool endless = false;    // whether the content has no right end, as with EndlessScroll
  float slowing = 0.135f;  // share of its speed that the list still has a second after the player has let go
  FIELDS(horizontal, vertical, draggable, springs, endless, slowing)

  SceneObject* content() const;
  Vector2 maxOffset() const;  // the offset() at the right and lower end of the content
  Vector2 offset() const;     // how far the window has moved to the right and down over the content
  void setOffset(Vector2);
  // Returns how far the content is scrolled: x from 0 (left) to 1 (right), y from 0 (bottom) to 1 (top).
  Vector2 position() const;
  void scrollToShare(Vector2);
  // Scrolls smoothly to this offset(), and stops early if a finger touches the list.
  void glideTo(Vector2 offset);
  bool isDragged() const { return m_dragged; }
  bool isMoving() const;

  // The smallest offset() of `endless` content, at its left end. Minus infinity: there is no left end.
  float begins = -std::numeric_limits<float>::infinity();

  // The speed at which the content keeps scrolling after a drag: how much offset() changes per second.
  Vector2 velocity;
  void stop();

  Event<> dragBegins, dragEnds;
  // Raised when a finger or the mouse wheel moves the list, with the movement since the last event.
  Event<Vector2> dragMoves;
  // Raised when the content has moved, with the new position(). Nothing listens to it yet.
  Event<Vector2> scrolled;

  // A drag can begin anywhere on the list, even between two rows.
  bool catchesTouchAt(Vector2) const override { return draggable; }
  bool isTooFastToTap() const;          // while the list scrolls fast by itself: a tap only stops it
  void entered(const Touch&) override;  // stops the list when a finger touches it
  bool dragBegan(const Touch&) override;
  bool dragged(const Touch&) override;
  bool dragEnded(const Touch&) override;
  bool wheelTurned(const Touch&) override;
  void disabled() override { m_dragged = false; }  // forgets the drag of a finger that may still be down
  void lateUpdate() override;

 private:
  void moveBy(Vector2);
  float overscroll(float offset, float range) const;
  bool m_dragged = false;
  Vector2 m_wanted;  // the offset() to which the finger pulls the content, even beyond its ends
  Vector2 m_moved;   // how far a finger has moved the content in this frame
  Vector2 m_lastPosition{-1, -1};
  Vector2 m_lastOffset;
  float m_pace = 0;  // how much offset() changes per second, whatever moves the content
  std::optional<Vector2> m_goal;
  COMPONENT(ScrollRect)
};

// Divides the content of a ScrollRect into equal pages, side by side. Scrolling always ends at a whole page.
class ScrollPages : public ScreenPart {
 public:
  int pages = 0;  // number of pages; 0: one for each child of the content
  // A swipe faster than this turns the page, however short it is. In design pixels per touch event (a phone
  // is 1242 wide).
  float swipe = 25;
  float speed = 4;  // turns per second: at 4, one turn of the page takes 0.25 seconds
  Event<int> reached;
  FIELDS(pages, swipe, speed)

  int page() const { return m_page; }
  int count() const;
  void turnTo(int page, bool atOnce = false);

  void enabled() override;
  void update() override;

 private:
  float scrollPositionOf(int page) const;
  void startMeasuringDrag();
  void measureDrag(Vector2 by);
  void onDragEnds();
  int m_page = 0;
  float m_from = 0;     // where the turn to `m_page` began: 0 is the first page, 1 the last one
  float m_way = 1;      // how far the page has been turned, from 0 to 1
  float m_fastest = 0;  // longest sideways movement between two touch events of this drag, in design pixels
  float m_sum = 0;      // distance of the whole drag; above 0: to the right
  COMPONENT(ScrollPages)
};

// A list of any length, which makes only as many cells as can be seen. Each cell is a copy of a template: one
// of the children of the list's content.
//
// Cells of the same width stand side by side. A cell of another width, such as a headline, begins a new row.
class ScrollList : public ScreenPart {
 public:
  int count = 0;
  int columns = 0;  // the most cells side by side; 0: as many as fit
  Vector2 gap{20, 20};
  float pad = 0;  // empty space above the first row and below the last one
  // The templates that the list copies in a preview; empty: all templates of the list.
  std::vector<Ref<SceneObject>> sample;
  FIELDS(count, columns, gap, pad, sample)

  std::function<void(SceneObject& cell, int index)> fill;  // shows the entry with this index in the cell
  // Returns the index of the template for this entry. Without `model`, the templates take turns.
  std::function<int(int index)> model;

  void show(int count);                // sets `count`, and fills all visible cells again
  SceneObject* cell(int index) const;  // returns the object that shows this index; null if it cannot be seen
  float topOfCell(int index);          // distance from the top of the list to the upper edge of this cell

  void created() override;
  void layOut() override;

 private:
  struct Cell {
    Ref<SceneObject> object;
    int model;
    int index;  // index of the data that the cell shows; below 0: none
  };
  SceneObject* contents() const;
  int cellKindOf(int index) const;
  void computeCellPositions();  // of all cells, visible or not; also sets the height of the content
  // Returns a cell for the data with this index: one that is no longer visible, or a new one.
  Cell& takeCell(int index);
  void moveCell(Cell&);
  std::vector<Ref<SceneObject>> m_models;
  std::vector<Cell> m_cells;
  std::vector<Rect> m_places;  // rectangles of all cells, measured from the upper left corner of the content
  COMPONENT(ScrollList)
};

// Makes the content of a ScrollRect endless: a child that has left the window on one side comes back on the
// other side.
class EndlessScroll : public ScreenPart {
 public:
  // Raised in each frame, when all children are in place. Not raised if there are fewer than two children.
  Event<> arranged;
  // Raised for a child that has jumped from one end of the row to the other. Listeners then give it new
  // content.
  Event<SceneObject*> moved;
  FIELDS()
  void lateUpdate() override;
  void arrangeNow();
  COMPONENT(EndlessScroll)
};
