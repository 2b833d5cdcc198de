#pragma once
#include <optional>
#include <vector>

#include "engine/screens/part.h"

class Graphic;
class Mask;

// From an object's own units, around its pivot, to pixels of the screen.
struct ScreenMatrix {
  float a = 1, b = 0, c = 0, d = 1;  // where (1, 0) and (0, 1) lead
  Vector2 origin;

  Vector2 operator*(Vector2 p) const { return {a * p.x + c * p.y + origin.x, b * p.x + d * p.y + origin.y}; }
  ScreenMatrix inside(const Placement&) const;       // the matrix of what is placed so in this
  std::optional<Vector2> back(Vector2 pixel) const;  // none if it is seen from its edge
  Rect bounds(Rect) const;                           // the pixels that a rectangle touches
  friend bool operator==(const ScreenMatrix&, const ScreenMatrix&) = default;
};

// What the screens know of an object between frames.
struct ScreenNode {
  explicit ScreenNode(SceneObject& o) : object(o) {}
  ~ScreenNode();

  SceneObject& object;
  const unsigned number = ++s_made;  // tells objects apart, also when one takes another's memory
  Ref<Canvas> canvas;
  ScreenNode* parent = nullptr;
  std::vector<ScreenPart*> parts;
  Graphic* graphic = nullptr;
  Mask* mask = nullptr;
  Canvas* ownCanvas = nullptr;
  size_t components = 0;          // that `parts` was made from
  std::optional<Vector2> placed;  // the local position that the rectangle gave last
  Vector2 own, given{-1, -1};     // the object's size before a group above stretched it, and what it gave
  float bounce = 1;               // how large a button is seen for a moment, around its middle
  float sway = 0;                 // how far it is seen beside its place, in its own units

  // Of the last layout
  Vector2 size;
  ScreenMatrix matrix;
  float alpha = 1;
  bool reacts = true, touchable = true;
  std::optional<Rect> clip;  // pixels that may be drawn
  size_t index = 0;          // in the canvas's drawing order

  Rect rect() const {
    return {-size.x * object.rect->pivot.x, -size.y * object.rect->pivot.y, size.x, size.y};
  }
  void findParts();
  void arrange(Axis);                             // its own size, if it grows, then what lies below it
  void place(Vector2 room, Vector2 parentPivot);  // `size`, and the object's place in its parent

 private:
  static inline unsigned s_made = 0;
};

ScreenNode& nodeOf(SceneObject&);

// How much an object asks for in a row, column or grid, of its parts and of its own rectangle.
SizeRequest sizeRequestOf(SceneObject&, Axis);
