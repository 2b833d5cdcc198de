#include "engine/screens/node.h"

#include <algorithm>
#include <cmath>

#include "engine/screens/canvas.h"
#include "engine/screens/graphic.h"
#include "engine/screens/mask.h"
#include "engine/screens/rect.h"

ScreenMatrix ScreenMatrix::matrixOfChild(const Placement& p) const {
  Vector3 right{p.scale.x, 0, 0}, up{0, p.scale.y, 0};
  if (p.rotation != Quaternion{}) {
    right = p.rotation * right;
    up = p.rotation * up;
  }
  return {a * right.x + c * right.y, b * right.x + d * right.y, a * up.x + c * up.y, b * up.x + d * up.y,
          *this * Vector2{p.position.x, p.position.y}};
}

std::optional<Vector2> ScreenMatrix::toObjectUnits(Vector2 pixel) const {
  const float area = a * d - b * c;
  if (std::abs(area) < 1e-9f) return {};
  const Vector2 p = pixel - origin;
  return Vector2{(d * p.x - c * p.y) / area, (a * p.y - b * p.x) / area};
}

Rect ScreenMatrix::bounds(Rect r) const {
  // Each corner is a sum of these products, so the smallest sum consists of the smallest products.
  const float right = r.x + r.width, top = r.y + r.height;
  const auto [lowA, highA] = std::minmax({a * r.x, a * right});
  const auto [lowB, highB] = std::minmax({b * r.x, b * right});
  const auto [lowC, highC] = std::minmax({c * r.y, c * top});
  const auto [lowD, highD] = std::minmax({d * r.y, d * top});
  const Vector2 low{lowA + lowC + origin.x, lowB + lowD + origin.y};
  return {low.x, low.y, highA + highC + origin.x - low.x, highB + highD + origin.y - low.y};
}

ScreenNode::~ScreenNode() {
  if (Canvas* c = canvas.get()) c->removeNode(*this);
}

void ScreenNode::updatePartList() {
  if (components == object.components().size()) return;
  components = object.components().size();
  parts.clear();
  effects.clear();
  graphic = nullptr;
  mask = nullptr;
  ownCanvas = nullptr;
  for (auto& component : object.components()) {
    auto* part = dynamic_cast<ScreenPart*>(component.get());
    if (!part) continue;
    parts.push_back(part);
    if (auto* effect = dynamic_cast<MeshEffect*>(part)) effects.push_back(effect);
    if (!graphic) graphic = dynamic_cast<Graphic*>(part);
    if (!mask) mask = dynamic_cast<Mask*>(part);
    if (!ownCanvas) ownCanvas = dynamic_cast<Canvas*>(part);
  }
}

void ScreenNode::arrange(Axis axis) {
  RectTransform& rect = *object.rect;
  const bool free = rect.free || !parent || std::ranges::none_of(parent->parts, [](ScreenPart* part) {
                      return part->isEnabled() && part->arrangesChildren();
                    });
  if (rect.grows && free && along(rect.anchorMin, axis) == along(rect.anchorMax, axis)) {
    const float change = sizeRequestOf(object, axis).preferred - along(sizeOf(object), axis);
    along(rect.offsetMin, axis) -= change * along(rect.pivot, axis);
    along(rect.offsetMax, axis) += change * (1 - along(rect.pivot, axis));
  }
  for (ScreenPart* part : parts) {
    if (part->isEnabled() && part->arrangesChildren()) part->arrange(axis);
  }
}

void ScreenNode::updatePlacement(Vector2 parentSize, Vector2 parentPivot) {
  RectTransform& rect = *object.rect;
  const Rect r = rect.in(parentSize);
  size = {r.width, r.height};
  Vector2 to = Vector2{r.x, r.y} + size * rect.pivot - parentSize * parentPivot;
  const Vector3 now = object.local().position;
  // Other code has moved the object: move its rectangle as well.
  if (placed && Vector2{now.x, now.y} != *placed) {
    const Vector2 change = Vector2{now.x, now.y} - to;
    rect.offsetMin += change;
    rect.offsetMax += change;
    to = {now.x, now.y};
  }
  if (to != Vector2{now.x, now.y}) object.setLocalPosition({to.x, to.y, now.z});
  placed = to;
}

ScreenNode& nodeOf(SceneObject& object) {
  auto& node = object.rect->memory.node;
  if (!node) node = std::make_shared<ScreenNode>(object);
  return *node;
}

Canvas* ScreenPart::canvas() const {
  const auto& rect = object().rect;
  return rect && rect->memory.node ? rect->memory.node->canvas.get() : nullptr;
}

Vector2 ScreenPart::size() const { return sizeOf(object()); }
