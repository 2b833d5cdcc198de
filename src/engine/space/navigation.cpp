#include "engine/space/navigation.h"

#include "engine/content/object_path.h"
#include "engine/scene/scene.h"
#include "engine/space/collider.h"

DEFINE_COMPONENT(NotWalkable)
DEFINE_COMPONENT(Walker)

namespace {
constexpr float clearance = 0.5f;  // metres between a path and the obstacles beside it
// Metres; a walker that is no farther than this from walkable ground counts as standing on it.
constexpr float offTheGround = 1;

Vector2 seenFromAbove(Vector3 v) { return {v.x, v.z}; }

Footprint footprintOf(const Placement& world, Vector3 centre, Vector3 size, float margin) {
  const Vector3 half = size * world.scale * 0.5f;
  return {.centre = seenFromAbove(world.toParent(centre)),
          .halfSize = {std::abs(half.x), std::abs(half.z)},
          .right = normalised(seenFromAbove(world.rotation * Vector3{1, 0, 0})),
          .margin = margin};
}
Footprint footprintOf(const Collider& c, float margin) {
  const Placement& world = c.object().world();
  if (c.shape == ColliderShape::Box) return footprintOf(world, c.centre, c.size, margin);
  return footprintOf(world, c.centre, {},
                     margin + c.radius * std::max(std::abs(world.scale.x), std::abs(world.scale.z)));
}
}  // namespace

Navigation& navigationOf(Scene& scene) {
  if (auto navigation = scene.root().findHere<Navigation>()) return *navigation;
  return scene.root().add<Navigation>();
}

void Navigation::rebuildWalkGrid() {
  std::vector<Footprint> ground, blocked;
  for (auto collider : scene().root().findAllWithin<Collider>()) {
    if (!collider->isEnabled() || collider->trigger) continue;
    if (collider->object().layer == Layer::Obstacles) blocked.push_back(footprintOf(*collider, clearance));
    if (collider->object().layer != Layer::Ground) continue;
    ground.push_back(footprintOf(*collider, 0));
    m_height = collider->object().world().toParent(collider->centre + Vector3{0, collider->size.y / 2, 0}).y;
  }
  for (auto slot : scene().root().findAllWithin<NotWalkable>()) {
    blocked.push_back(footprintOf(slot->object().world(), slot->centre, slot->size, clearance));
  }
  m_grid.build(ground, blocked);
  for (Walker* walker : m_walkers) walker->m_planned.reset();
}

std::optional<Vector3> Navigation::nearest(Vector3 point, float within) const {
  const auto found = m_grid.nearest(seenFromAbove(point), within);
  if (!found) return {};
  return Vector3{found->x, m_height, found->y};
}

Path Navigation::path(Vector3 from, Vector3 to) const {
  std::vector<Vector2> corners;
  Path path{m_grid.path(seenFromAbove(from), seenFromAbove(to), corners), {}};
  for (Vector2 corner : corners) path.corners.push_back({corner.x, m_height, corner.y});
  return path;
}

void Walker::enabled() { navigationOf(scene()).m_walkers.push_back(this); }
void Walker::disabled() {
  std::erase(navigationOf(scene()).m_walkers, this);
  velocity = {};
  m_planned.reset();
}

void Walker::walkTo(std::string object) {
  if (SceneObject* place = findByPath(scene().root(), object)) destination = place->position();
}

bool Walker::isOnWalkableGround() const {
  return isEnabled() &&
         navigationOf(scene()).m_grid.nearest(seenFromAbove(object().position()), offTheGround);
}

float Walker::remainingDistance() const {
  float sum = 0;
  Vector2 at = seenFromAbove(object().position());
  for (Vector2 corner : m_corners) {
    sum += distance(at, corner);
    at = corner;
  }
  return sum;
}
