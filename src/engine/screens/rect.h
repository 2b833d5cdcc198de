#pragma once
#include <array>
#include <optional>

#include "engine/scene/scene_object.h"
#include "engine/screens/part.h"

// Questions and orders to the rectangle of an object on a screen, in the units of its canvas. Answers follow
// changes at once; what a row, column or grid decides holds after the next layout.

Vector2 sizeOf(const SceneObject&);
Rect rectOf(const SceneObject&);  // around the object's own pivot
// In the world: lower left, upper left, upper right, lower right.
std::array<Vector3, 4> cornersOf(SceneObject&);
Vector3 centreOf(SceneObject&);  // in the world
Rect viewportOf(SceneObject&);   // in shares of the screen

void setSize(SceneObject&, Vector2);           // the pivot stays where it is
Vector2 anchoredPosition(const SceneObject&);  // from the anchors' middle to the pivot
void setAnchoredPosition(SceneObject&, Vector2);
void fillParent(SceneObject&);  // gives it a rectangle, if it has none
// What lay at the right end of its parent lies at the left one, or what lay above below.
void mirror(RectTransform&, Axis);
