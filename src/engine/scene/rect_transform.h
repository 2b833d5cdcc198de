#pragma once
#include <memory>

#include "engine/fields/fields.h"
#include "engine/scene/vector.h"

// How an object lies on a screen, in the units of its canvas; y points up. The anchors are shares of the
// parent's rectangle, the offsets lead from them to the object's own corners.
struct RectTransform {
  Vector2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f};
  Vector2 offsetMin, offsetMax;
  Vector2 pivot{0.5f, 0.5f};  // turns and scales around this point
  Vector2 aside;              // how far an animation has moved it; rows and columns do not notice

  // Of the object and everything below it. In content they stand on the object's own line.
  float alpha = 1;
  bool reacts = true;     // no: buttons below are shown as disabled
  bool touchable = true;  // no: touches go through to what lies behind
  bool free = false;      // a row, column or grid leaves it where it is
  bool grows = false;     // as large as its contents ask for
  FIELDS(alpha, reacts, touchable, free, grows)

  Vector2 sizeIn(Vector2 parent) const { return (anchorMax - anchorMin) * parent + offsetMax - offsetMin; }
  // The rectangle within a parent whose lower left corner is the origin.
  Rect in(Vector2 parent) const {
    const Vector2 corner = anchorMin * parent + offsetMin + aside, size = sizeIn(parent);
    return {corner.x, corner.y, size.x, size.y};
  }

  // What the screens remember between frames. A copy begins without it.
  struct Memory {
    Memory() = default;
    Memory(const Memory&) {}
    Memory& operator=(const Memory&) { return *this; }
    std::shared_ptr<struct ScreenNode> node;
  };
  Memory memory;
};
