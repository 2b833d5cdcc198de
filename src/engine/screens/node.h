#pragma once
#include <optional>
#include <vector>

#include "engine/screens/part.h"

class Graphic;
class Mask;
class MeshEffect;

// Converts from an object's own units, relative to its pivot, to pixels of the screen.
struct ScreenMatrix {
  // The vector (1, 0) in the object's units is (a, b) in pixels, and (0, 1) is (c, d).
  float a = 1, b = 0, c = 0, d = 1;
  Vector2 origin;

  Vector2 operator*(Vector2 p) const { return {a * p.x + c * p.y + origin.x, b * p.x + d * p.y + origin.y}; }
  ScreenMatrix matrixOfChild(const Placement&) const;  // returns the matrix of a child with this placement
  // Converts a pixel to the object's units. Returns none if the object has no area on the screen.
  std::optional<Vector2> toObjectUnits(Vector2 pixel) const;
  // Converts a rectangle of the object to pixels. Returns the smallest upright rectangle around it.
  Rect bounds(Rect) const;
  friend bool operator==(const ScreenMatrix&, const ScreenMatrix&) = default;
};

// What the layout and the renderer remember of an object on a screen.
struct ScreenNode {
  explicit ScreenNode(SceneObject& o) : object(o) {}
  ~ScreenNode();

  SceneObject& object;
  // Identifies the object. Its address is not enough: a new object can get the address of a destroyed one.
  const unsigned number = ++s_made;
  Ref<Canvas> canvas;
  ScreenNode* parent = nullptr;
  std::vector<ScreenPart*> parts;
  std::vector<MeshEffect*> effects;  // those of the `parts` that are effects
  Graphic* graphic = nullptr;
  Mask* mask = nullptr;
  Canvas* ownCanvas = nullptr;
  // How many components the object had when `parts` was made. When this number changes, `parts` is made
  // again.
  size_t components = 0;
  std::optional<Vector2> placed;  // the object's local position, as updatePlacement() last set it
  // `own`: the object's size before a row, column or grid changed it. `given`: the new size; -1: none.
  Vector2 own, given{-1, -1};
  float bounce = 1;  // scale around its middle; other than 1 while a control is pressed or springs back
  float sway = 0;    // how far the object is moved to the right while a control on it shakes
  // Whether a button on this object ignores fingers at the moment, because an accidental tap would cost
  // something.
  bool ignoresFingers = false;

  // `size` and the members below it are results of the last layout.
  Vector2 size;
  ScreenMatrix matrix;
  float alpha = 1;
  // Whether the object is drawn in grey, because a button on it or on one of its parents ignores fingers for
  // a moment.
  bool isGrey = false;
  bool reacts = true, touchable = true;
  // The part of the screen, in pixels, outside which nothing of the object is drawn; empty: no limit.
  std::optional<Rect> clip;
  size_t index = 0;  // position in the order in which the canvas draws

  Rect rect() const {
    return {-size.x * object.rect->pivot.x, -size.y * object.rect->pivot.y, size.x, size.y};
  }
  void updatePartList();
  // Arranges the children along one axis. Before that, an object with RectTransform::grows can change its own
  // size to fit its content.
  void arrange(Axis);
  // Moves the object to its rectangle. If other code has moved the object since the last call, moves the
  // rectangle to the object instead.
  void updatePlacement(Vector2 parentSize, Vector2 parentPivot);

 private:
  static inline unsigned s_made = 0;
};

ScreenNode& nodeOf(SceneObject&);

// Returns how much space an object requests in a row, column or grid.
SizeRequest sizeRequestOf(SceneObject&, Axis);
