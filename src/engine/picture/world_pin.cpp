#include "engine/picture/world_pin.h"

#include "engine/scene/rect_transform.h"

DEFINE_COMPONENT(WorldPin)

void WorldPin::lateUpdate() {
  const Camera* seer = camera                  ? camera.get()
                       : Camera::all().empty() ? nullptr
                                               : Camera::enabledInOrder().front();
  if (!seer || !object().rect) return;
  const Vector3 seen = seer->toViewport(target ? target->position() + place : place);
  const Rect& view = seer->viewport;
  const Vector2 at{view.x + seen.x * view.width, view.y + seen.y * view.height};
  RectTransform& rect = *object().rect;
  rect.anchorMin = rect.anchorMax = at;
  const bool hidden = seen.z < seer->near;
  const float size = hidden ? 0 : distance > 0 ? distance / seen.z : 1;
  object().setLocalScale({size, size, 1});
}
