#pragma once
#include <memory>

#include "engine/fields/fields.h"
#include "engine/scene/vector.h"

// Position and size of an object on a screen, in design pixels (a phone is 1242 wide). y points up.
struct RectTransform {
  Vector2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f};  // as shares of the parent's rectangle
  // Distances from anchorMin to the object's lower left corner, and from anchorMax to its upper right corner.
  Vector2 offsetMin, offsetMax;
  Vector2 pivot{0.5f, 0.5f};  // the point around which the object turns and scales, as shares of its size
  // Moves the object to the right and up from its normal position, in design pixels.
  Vector2 aside;

  // Content files can set the fields from `alpha` to `grows` by their names. For position and size, they use
  // `at=` and `size=`.
  float alpha = 1;        // opacity of the object and everything below it, 0 to 1
  bool reacts = true;     // if false, all controls on and below the object are disabled
  bool touchable = true;  // if false, touches pass through the object and its children to what lies behind
  bool free = false;      // if true, rows, columns and grids do not move the object
  bool grows = false;     // if true, the object's contents decide its size, unless its anchors or parent do
  FIELDS(alpha, reacts, touchable, free, grows)

  Vector2 sizeIn(Vector2 parentSize) const {
    return (anchorMax - anchorMin) * parentSize + offsetMax - offsetMin;
  }
  // Returns the object's rectangle, measured from its parent's lower left corner.
  Rect in(Vector2 parentSize) const {
    const Vector2 corner = anchorMin * parentSize + offsetMin + aside, size = sizeIn(parentSize);
    return {corner.x, corner.y, size.x, size.y};
  }

  // What the layout and the renderer keep between frames. A copy of the object starts with an empty Memory.
  struct Memory {
    Memory() = default;
    Memory(const Memory&) {}
    Memory& operator=(const Memory&) { return *this; }
    std::shared_ptr<struct ScreenNode> node;
  };
  Memory memory;
};
