#pragma once
#include <array>
#include <optional>

#include "engine/scene/scene_object.h"
#include "engine/screens/part.h"

// Functions for the rectangle that an object has on a screen. Objects in a row, column or grid get their
// rectangle only at the end of the frame.

// Returns the object's size before it is scaled, in design pixels (a phone is 1242 wide).
Vector2 sizeOf(const SceneObject&);
// Returns the object's rectangle before it is scaled, relative to its pivot.
Rect localRectOf(const SceneObject&);
// Returns the corners in the world: lower left, upper left, upper right, lower right.
std::array<Vector3, 4> cornersOf(SceneObject&);
Vector3 centreOf(SceneObject&);  // middle of the object, in the world
// Returns the object's rectangle as shares of the screen's width and height; empty if the object has no
// canvas.
Rect rectInViewport(SceneObject&);

// Sets the object's unscaled size, which sizeOf() returns. The pivot stays where it is.
void setSize(SceneObject&, Vector2);
// Returns how far the object's pivot lies to the right of its anchor, and above it.
Vector2 anchoredPosition(const SceneObject&);
void setAnchoredPosition(SceneObject&, Vector2);
void fillParent(SceneObject&);  // makes the object as large as its parent; adds a rectangle if it has none
// Mirrors the position of a rectangle in its parent: left becomes right, or top becomes bottom.
void mirror(RectTransform&, Axis);
