#pragma once
#include <array>
#include <optional>

#include "engine/scene/scene_object.h"
#include "engine/screens/part.h"

// Functions for the rectangle of an object on a screen. Results are up to date, but sizes and places that a
// row or grid decides are those of the last layout.

// Returns the size of the object in design pixels. Its scale and that of its parents are left out.
Vector2 sizeOf(const SceneObject&);
// Returns the rectangle of the object in design pixels. The origin is the object's pivot. Scales are left
// out, as in sizeOf().
Rect rectOf(const SceneObject&);
// Returns the corners in the world: lower left, upper left, upper right, lower right.
std::array<Vector3, 4> cornersOf(SceneObject&);
Vector3 centreOf(SceneObject&);  // middle of the object, in the world
// Returns the object's rectangle on the phone's screen. The screen's width and height count as 1. Empty if
// the object is on no canvas.
Rect viewportOf(SceneObject&);

// Sets the object's size in design pixels, before it is scaled, as in sizeOf(). Its pivot stays where it is.
void setSize(SceneObject&, Vector2);
// Returns how far the object's pivot lies to the right of its anchor, and above it.
Vector2 anchoredPosition(const SceneObject&);
void setAnchoredPosition(SceneObject&, Vector2);
void fillParent(SceneObject&);  // makes the object as large as its parent; adds a rectangle if it has none
// Mirrors the position of a rectangle in its parent: left becomes right, or top becomes bottom.
void mirror(RectTransform&, Axis);
