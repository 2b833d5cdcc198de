#include "ui/hud/over_world.h"

#include <algorithm>

#include "engine/screens/canvas.h"
#include "engine/screens/rect.h"
#include "view/binder.h"
#include "view/room/room_view.h"

namespace PlayerView {
bool moveToWorldPoint(SceneObject& mark, Vector3 world) {
  const auto canvas = mark.findHereOrAbove<Canvas>();
  if (!canvas || !Binder::RoomView) return false;
  const Vector3 seen = Binder::RoomView->RoomCamera->MainCamera->toViewport(world);
  if (seen.z <= 0) return false;
  // Keep the mark below the upper edge of its parent, because the HUD has important texts above that edge.
  const Rect area = rectInViewport(*mark.parent());
  const float highest = area.y + area.height;
  mark.setPosition(canvas->fromViewport({seen.x, std::min(seen.y, highest)}));
  return true;
}
}  // namespace PlayerView
