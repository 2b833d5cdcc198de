#pragma once
#include "engine/scene/vector.h"

// How an object lies on a screen, in the units of its canvas; y points up. The anchors are shares of the parent's rectangle,
// the offsets lead from them to the object's own corners.
struct RectTransform {
  Vector2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f};
  Vector2 offsetMin, offsetMax;
  Vector2 pivot{0.5f, 0.5f};  // turns and scales around this point

  Vector2 sizeIn(Vector2 parent) const { return (anchorMax - anchorMin) * parent + offsetMax - offsetMin; }
  // The rectangle within a parent whose lower left corner is the origin.
  Rect in(Vector2 parent) const {
    const Vector2 corner = anchorMin * parent + offsetMin, size = sizeIn(parent);
    return {corner.x, corner.y, size.x, size.y};
  }
};
