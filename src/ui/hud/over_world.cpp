#include "ui/hud/over_world.h"

#include <algorithm>

#include "engine/screens/canvas.h"
#include "view/binder.h"
#include "view/room/room_view.h"

namespace PlayerView {
namespace {
constexpr float highest = 0.87f;  // of the screen: above it stand the counters
}

bool moveOver(SceneObject& mark, Vector3 world) {
  const auto canvas = mark.findAbove<Canvas>();
  if (!canvas || !Binder::RoomView) return false;
  const Vector3 seen = Binder::RoomView->RoomCamera->MainCamera->toViewport(world);
  if (seen.z <= 0) return false;
  mark.setPosition(canvas->fromViewport({seen.x, std::min(seen.y, highest)}));
  return true;
}
}  // namespace PlayerView
