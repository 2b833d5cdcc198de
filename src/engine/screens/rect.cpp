#include "engine/screens/rect.h"

#include "engine/device/screen.h"
#include "engine/screens/canvas.h"
#include "engine/screens/node.h"

namespace {
// Places the object and its parents by their RectTransforms at once, not only in the next layout.
void placeRect(SceneObject& object) {
  SceneObject* parent = object.parent();
  if (!object.rect || !parent || !parent->rect) return;
  placeRect(*parent);
  nodeOf(object).updatePlacement(sizeOf(*parent), parent->rect->pivot);
}
}  // namespace

Vector2 sizeOf(const SceneObject& object) {
  const RectTransform* rect = object.rect.get();
  if (!rect) return {};
  const bool stretched = rect->anchorMin != rect->anchorMax;
  return rect->sizeIn(stretched && object.parent() ? sizeOf(*object.parent()) : Vector2{});
}

Rect localRectOf(const SceneObject& object) {
  const Vector2 size = sizeOf(object), corner = object.rect ? size * object.rect->pivot * -1 : Vector2{};
  return {corner.x, corner.y, size.x, size.y};
}

std::array<Vector3, 4> cornersOf(SceneObject& object) {
  placeRect(object);
  const Rect r = localRectOf(object);
  const Placement& world = object.world();
  return {world.toParent({r.x, r.y, 0}), world.toParent({r.x, r.y + r.height, 0}),
          world.toParent({r.x + r.width, r.y + r.height, 0}), world.toParent({r.x + r.width, r.y, 0})};
}

Vector3 centreOf(SceneObject& object) {
  const auto corners = cornersOf(object);
  return (corners[0] + corners[2]) / 2;
}

Rect rectInViewport(SceneObject& object) {
  const auto canvas = object.findHereOrAbove<Canvas>();
  if (!canvas) return {};
  const auto corners = cornersOf(object);
  const Vector2 from = canvas->toViewport(corners[0]), to = canvas->toViewport(corners[2]);
  return {from.x, from.y, to.x - from.x, to.y - from.y};
}

void setSize(SceneObject& object, Vector2 size) {
  RectTransform& rect = *object.rect;
  const Vector2 change = size - sizeOf(object);
  rect.offsetMin -= change * rect.pivot;
  rect.offsetMax += change * (Vector2{1, 1} - rect.pivot);
}

Vector2 anchoredPosition(const SceneObject& object) {
  const RectTransform& rect = *object.rect;
  return rect.offsetMin + (rect.offsetMax - rect.offsetMin) * rect.pivot;
}

void setAnchoredPosition(SceneObject& object, Vector2 to) {
  const Vector2 change = to - anchoredPosition(object);
  object.rect->offsetMin += change;
  object.rect->offsetMax += change;
}

void fillParent(SceneObject& object) {
  if (!object.rect) object.rect = std::make_unique<RectTransform>();
  RectTransform& rect = *object.rect;
  rect.anchorMin = rect.offsetMin = rect.offsetMax = {};
  rect.anchorMax = {1, 1};
}

void mirror(RectTransform& rect, Axis axis) {
  const auto turn = [axis](Vector2& low, Vector2& high, float whole) {
    const float before = along(low, axis);
    along(low, axis) = whole - along(high, axis);
    along(high, axis) = whole - before;
  };
  turn(rect.anchorMin, rect.anchorMax, 1);
  turn(rect.offsetMin, rect.offsetMax, 0);
  along(rect.pivot, axis) = 1 - along(rect.pivot, axis);
}
