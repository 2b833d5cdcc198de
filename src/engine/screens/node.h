#pragma once
#include <optional>
#include <vector>

#include "engine/screens/part.h"

class Graphic;
class Mask;

// Converts from an object's own units, relative to its pivot, to pixels of the screen.
struct ScreenMatrix {
  // The vector (1, 0) in the object's units is (a, b) in pixels, and (0, 1) is (c, d).
  float a = 1, b = 0, c = 0, d = 1;
  Vector2 origin;

  Vector2 operator*(Vector2 p) const { return {a * p.x + c * p.y + origin.x, b * p.x + d * p.y + origin.y}; }
  ScreenMatrix matrixOfChild(const Placement&) const;  // returns the matrix of a child with this placement
  // Converts a pixel to the object's units; none if the object has no area.
  std::optional<Vector2> toObjectUnits(Vector2 pixel) const;
  // Returns the upright rectangle, in pixels, around a rectangle of the object.
  Rect bounds(Rect) const;
  friend bool operator==(const ScreenMatrix&, const ScreenMatrix&) = default;
};

// What the layout and the renderer remember of an object on a screen.
struct ScreenNode {
  explicit ScreenNode(SceneObject& o) : object(o) {}
  ~ScreenNode();

  SceneObject& object;
  // Identifies the object. A new one could get the address of a destroyed one.
  const unsigned number = ++s_made;
  Ref<Canvas> canvas;
  ScreenNode* parent = nullptr;
  std::vector<ScreenPart*> parts;
  Graphic* graphic = nullptr;
  Mask* mask = nullptr;
  Canvas* ownCanvas = nullptr;
  // Number of the object's components when `parts` was made.
  size_t components = 0;
  std::optional<Vector2> placed;  // the object's local position, as updatePlacement() last set it
  // The object's size before and after a row, column or grid changed it; -1: none.
  Vector2 own, given{-1, -1};
  float bounce = 1;  // scale around its middle; other than 1 while a control is pressed or springs back
  float sway = 0;    // how far the object is moved to the right while a control on it shakes
  // Whether a button on this object ignores fingers for a moment, to prevent accidental purchases.
  bool ignoresFingers = false;

  // `size` and the members below it are results of the last layout.
  Vector2 size;
  ScreenMatrix matrix;
  float alpha = 1;
  // Whether the object is grey, because a button on or around it ignores fingers.
  bool isGrey = false;
  bool reacts = true, touchable = true;
  // The pixels outside which the object is not drawn; none: no limit.
  std::optional<Rect> clip;
  size_t index = 0;  // position in the order in which the canvas draws

  Rect rect() const {
    return {-size.x * object.rect->pivot.x, -size.y * object.rect->pivot.y, size.x, size.y};
  }
  void updateParts();
  // Fits the object to its contents if RectTransform::grows asks for it, then arranges its children.
  void arrange(Axis);
  // Moves the object to its rectangle, or the rectangle if the object was moved.
  void updatePlacement(Vector2 parentSize, Vector2 parentPivot);

 private:
  static inline unsigned s_made = 0;
};

ScreenNode& nodeOf(SceneObject&);

// Returns how much space an object requests in a row, column or grid.
SizeRequest sizeRequestOf(SceneObject&, Axis);
