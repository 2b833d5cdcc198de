#pragma once
#include "engine/scene/scene_object.h"

// Places objects on the screen. engine/screens/rect.h tells where they are.
namespace PlayerView::UiUtil {
// Scrolls the ScrollRect around the list to this row of `rows`. 0 is the first row.
void ScrollToPosition(SceneObject& list, int targetIndex, int rows);

// Moves a position so that an object there keeps this distance from the edges of its parent. If the object is
// too large for that, it stands in the middle. Both positions are relative to the middle of the parent.
Vector2 LimitToParentBounds(Vector2 position, Vector2 size, Vector2 parentSize, Vector2 margin);
}  // namespace PlayerView::UiUtil
