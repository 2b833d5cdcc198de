#include "ui/widgets/ui_util.h"

#include <algorithm>

#include "engine/screens/canvas.h"
#include "engine/screens/scroll.h"

namespace PlayerView {
void UiUtil::ScrollToPosition(SceneObject& list, int targetIndex, int rows) {
  const auto window = list.findHereOrAbove<ScrollRect>();
  layOutCanvasNow(window->object());
  window->scrollToShare({0, 1 - float(targetIndex) / float(rows)});
}

Vector2 UiUtil::LimitToParentBounds(Vector2 position, Vector2 size, Vector2 parentSize, Vector2 margin) {
  const Vector2 room = (parentSize - size) / 2 - margin;
  const Vector2 most{std::max(0.f, room.x), std::max(0.f, room.y)};
  return {std::clamp(position.x, -most.x, most.x), std::clamp(position.y, -most.y, most.y)};
}
}  // namespace PlayerView
