#include "engine/space/space.h"

#include <BulletCollision/NarrowPhaseCollision/btGjkEpa2.h>
#include <algorithm>

#include "engine/scene/scene.h"
#include "engine/space/solid.h"

namespace {
constexpr float longestRay = 1000;

Collider& colliderOf(const btCollisionObject* object) {
  return *static_cast<Collider*>(object->getUserPointer());
}
Collider& colliderOf(const btBroadphaseProxy* proxy) {
  return colliderOf(static_cast<btCollisionObject*>(proxy->m_clientObject));
}
bool isOn(LayerMask mask, const btBroadphaseProxy* proxy) {
  return contains(mask, colliderOf(proxy).object().layer);
}

// The distance between two shapes, and its direction.
struct Gap {
  float distance;  // below 0: how deep the shapes overlap
  Vector3 away;    // direction in which the first shape must move to get farther from the second
};
// Whether to compute how deep shapes overlap. `Unknown` is faster, and still tells whether they touch.
enum class Depth { Measured, Unknown };
Gap gapBetween(const btConvexShape& a, const btTransform& placeOfA, const btConvexShape& b,
               const btTransform& placeOfB, Depth depth) {
  btGjkEpaSolver2::sResults r;
  const btVector3 guess = placeOfA.getOrigin() - placeOfB.getOrigin();
  // Distance() ignores the margins of both shapes, so it also finds a distance if only their margins overlap.
  if (btGjkEpaSolver2::Distance(&a, placeOfA, &b, placeOfB, guess, r)) {
    const btVector3 between = r.witnesses[0] - r.witnesses[1];
    const float length = between.length();
    if (length > 1e-4f) return {length - a.getMargin() - b.getMargin(), fromBullet(between / length)};
  }
  if (depth == Depth::Measured && btGjkEpaSolver2::Penetration(&a, placeOfA, &b, placeOfB, guess, r)) {
    // Penetration() returns the normal in the coordinates of the first shape.
    return {-std::abs(float(r.distance)), fromBullet(placeOfA.getBasis() * r.normal)};
  }
  return {0, {0, 1, 0}};
}

struct ClosestHit : btCollisionWorld::RayResultCallback {
  LayerMask mask;
  btVector3 normal;
  bool needsCollision(btBroadphaseProxy* proxy) const override { return isOn(mask, proxy); }
  btScalar addSingleResult(btCollisionWorld::LocalRayResult& hit, bool) override {
    m_collisionObject = hit.m_collisionObject;
    return m_closestHitFraction = hit.m_hitFraction;
  }
};

struct AllHits : btCollisionWorld::ConvexResultCallback {
  LayerMask mask;
  float length;
  std::vector<Hit>& hits;
  AllHits(LayerMask m, float l, std::vector<Hit>& h) : mask(m), length(l), hits(h) {}
  bool needsCollision(btBroadphaseProxy* proxy) const override { return isOn(mask, proxy); }
  btScalar addSingleResult(btCollisionWorld::LocalConvexResult& hit, bool) override {
    Collider& met = colliderOf(hit.m_hitCollisionObject);
    if (std::ranges::find(hits, Ref(met), &Hit::collider) == hits.end()) {
      hits.push_back({met, fromBullet(hit.m_hitPointLocal), hit.m_hitFraction * length});
    }
    return 1;  // 1: the library continues the search, and finds all colliders on the way
  }
};

// Lets the physics library find only collisions of FreeBody objects. Characters and triggers search for what
// they touch.
struct BodiesOnly : btOverlapFilterCallback {
  static bool isStoppedBy(const btBroadphaseProxy* body, const btBroadphaseProxy* other) {
    return btRigidBody::upcast(static_cast<btCollisionObject*>(body->m_clientObject)) &&
           isOn(blockingLayers(colliderOf(body).object().layer), other);
  }
  bool needBroadphaseCollision(btBroadphaseProxy* a, btBroadphaseProxy* b) const override {
    return !colliderOf(a).trigger && !colliderOf(b).trigger && (isStoppedBy(a, b) || isStoppedBy(b, a));
  }
};

btTransform transformAt(Vector3 position, Quaternion rotation = {}) {
  return btTransform(toBullet(rotation), toBullet(position));
}
btTransform placeOf(const Collider& collider) {
  const Placement& world = collider.object().world();
  return transformAt(world.toParent(collider.centre), world.rotation);
}

std::unique_ptr<btConvexShape> shapeFor(const Form& f) {
  const Vector3 s{std::abs(f.scale.x), std::abs(f.scale.y), std::abs(f.scale.z)};
  if (f.shape == ColliderShape::Sphere)
    return std::make_unique<btSphereShape>(f.radius * std::max({s.x, s.y, s.z}));
  if (f.shape == ColliderShape::Box) return std::make_unique<btBoxShape>(toBullet(f.size * 0.5f * s));
  const float radius = f.radius * std::max(s.x, s.z);
  return std::make_unique<btCapsuleShape>(radius, std::max(0.0f, f.height * s.y - 2 * radius));
}

Form formOf(const Collider& c, bool upright) {
  return {c.shape, c.centre, c.size, c.object().world().scale, c.radius, c.height, c.trigger, upright};
}

// Returns smaller memory pools than the library's own: a street has few collisions at a time.
btDefaultCollisionConstructionInfo smallMemoryPools() {
  btDefaultCollisionConstructionInfo info;
  info.m_defaultMaxPersistentManifoldPoolSize = info.m_defaultMaxCollisionAlgorithmPoolSize = 256;
  return info;
}
}  // namespace

struct Space::World {
  btDefaultCollisionConfiguration configuration{smallMemoryPools()};
  btCollisionDispatcher dispatcher{&configuration};
  btDbvtBroadphase broadphase;
  btSequentialImpulseConstraintSolver solver;
  btDiscreteDynamicsWorld bodies{&dispatcher, &broadphase, &solver, &configuration};
  BodiesOnly filter;

  World() {
    broadphase.getOverlappingPairCache()->setOverlapFilterCallback(&filter);
    bodies.setForceUpdateAllAabbs(false);
    gDeactivationTime = 0.3f;  // seconds after which a body that lies still is no longer simulated
    bodies.setGravity({0, -9.81f, 0});
  }

  // Calls `see` for each collider that touches the shape, until `see` returns false.
  template <class F>
  void eachTouching(const btConvexShape& shape, const btTransform& place, LayerMask mask, F see,
                    Depth depth = Depth::Unknown) {
    struct Candidates : btBroadphaseAabbCallback {
      const btConvexShape& shape;
      const btTransform& place;
      LayerMask mask;
      F& see;
      Depth depth;
      bool goOn = true;
      Candidates(const btConvexShape& s, const btTransform& p, LayerMask m, F& f, Depth d)
          : shape(s), place(p), mask(m), see(f), depth(d) {}
      bool process(const btBroadphaseProxy* proxy) override {
        if (!goOn || !isOn(mask, proxy)) return goOn;
        const auto* object = static_cast<btCollisionObject*>(proxy->m_clientObject);
        const auto& other = static_cast<const btConvexShape&>(*object->getCollisionShape());
        const Gap gap = gapBetween(shape, place, other, object->getWorldTransform(), depth);
        if (gap.distance <= 0) goOn = see(colliderOf(object), gap);
        return goOn;
      }
    } candidates{shape, place, mask, see, depth};
    btVector3 low, high;
    shape.getAabb(place, low, high);
    broadphase.aabbTest(low, high, candidates);
  }
};

Space::Space() : m_world(std::make_unique<World>()) {}
Space::~Space() = default;

Space& spaceOf(Scene& scene) {
  if (auto space = scene.root().findHere<Space>()) return *space;
  return scene.root().add<Space>();
}

// ---- Adding and removing colliders, and keeping their positions up to date

void Space::add(Collider& collider) {
  collider.m_solid = std::make_unique<Collider::Solid>();
  collider.m_solid->serial = ++m_made;
  createCollisionObject(collider);
  m_colliders.push_back(&collider);
}

void Space::remove(Collider& collider) {
  if (!collider.m_solid) return;
  m_world->bodies.removeCollisionObject(collider.m_solid->object.get());
  collider.m_solid.reset();
  m_colliders.erase(std::ranges::find(m_colliders, &collider));
}

void Space::createCollisionObject(Collider& collider) {
  Collider::Solid& solid = *collider.m_solid;
  if (solid.object) m_world->bodies.removeCollisionObject(solid.object.get());
  auto* body = dynamic_cast<FreeBody*>(&collider);
  solid.form = formOf(collider, body && body->upright);
  solid.shape = shapeFor(solid.form);
  if (body) {
    btVector3 inertia;
    solid.shape->calculateLocalInertia(1, inertia);
    btRigidBody::btRigidBodyConstructionInfo info(1, nullptr, solid.shape.get(), inertia);
    info.m_friction = 0.6f;
    info.m_restitution = 0.3f;
    info.m_angularDamping = 0.3f;
    auto made = std::make_unique<btRigidBody>(info);
    if (body->upright) made->setAngularFactor(0);
    solid.object = std::move(made);
  } else {
    solid.object = std::make_unique<btCollisionObject>();
    solid.object->setCollisionShape(solid.shape.get());
  }
  solid.object->setUserPointer(&collider);
  solid.object->setWorldTransform(placeOf(collider));
  solid.object->setInterpolationWorldTransform(solid.object->getWorldTransform());
  solid.placeVersion = collider.object().placeVersion();
  if (body) {
    m_world->bodies.addRigidBody(solid.body());
    solid.body()->forceActivationState(ISLAND_SLEEPING);
    body->m_lastVelocity = body->m_lastSpin = {};
  } else {
    m_world->bodies.addCollisionObject(solid.object.get());
    m_world->bodies.updateSingleAabb(solid.object.get());
    // The physics library does not have to watch this object, because copyToPhysics() tells it when the
    // object moves.
    solid.object->forceActivationState(ISLAND_SLEEPING);
  }
}

void Space::copyToPhysics(Collider& collider) {
  Collider::Solid& solid = *collider.m_solid;
  auto* body = solid.body() ? static_cast<FreeBody*>(&collider) : nullptr;
  if (solid.form != formOf(collider, body && body->upright)) createCollisionObject(collider);
  if (const unsigned version = collider.object().placeVersion(); version != solid.placeVersion) {
    solid.placeVersion = version;
    solid.object->setWorldTransform(placeOf(collider));
    solid.object->setInterpolationWorldTransform(solid.object->getWorldTransform());
    m_world->bodies.updateSingleAabb(solid.object.get());
  }
  if (body && (body->velocity != body->m_lastVelocity || body->spin != body->m_lastSpin)) {
    body->m_lastVelocity = body->velocity;
    body->m_lastSpin = body->spin;
    solid.body()->setLinearVelocity(toBullet(body->velocity));
    solid.body()->setAngularVelocity(toBullet(body->spin));
    solid.body()->activate(true);
  }
}

void Space::copyAllToPhysics() {
  m_readAt = clock().unscaledTime;
  m_readInStep = clock().fixedTime;
  for (Collider* collider : m_colliders) copyToPhysics(*collider);
}

void Space::updatePhysicsPositionsOnce() {
  if (clock().unscaledTime != m_readAt || clock().fixedTime != m_readInStep) copyAllToPhysics();
}

// ---- Searching for colliders

std::optional<Hit> Space::ray(Vector3 from, Vector3 direction, float length, LayerMask mask) {
  updatePhysicsPositionsOnce();
  length = std::min(length, longestRay);
  const Vector3 way = normalised(direction) * length;
  if (way == Vector3{}) return {};
  ClosestHit closest;
  closest.mask = mask;
  m_world->bodies.rayTest(toBullet(from), toBullet(from + way), closest);
  if (!closest.hasHit()) return {};
  const float share = closest.m_closestHitFraction;
  return Hit{colliderOf(closest.m_collisionObject), from + way * share, length * share};
}

bool Space::hasLineOfSight(Vector3 from, Vector3 to, LayerMask mask, const Collider* target) {
  const auto hit = ray(from, to - from, distance(from, to), mask);
  return !hit || (target && hit->collider.get() == target);
}

std::vector<Hit> Space::sweepBall(Vector3 from, Vector3 direction, float length, float radius,
                                  LayerMask mask) {
  std::vector<Hit> hits;
  for (Collider* collider : inSphere(from, radius, mask)) hits.push_back({collider, from, 0});
  length = std::min(length, longestRay);
  const Vector3 way = normalised(direction) * length;
  if (way == Vector3{}) return hits;
  const btSphereShape ball(radius);
  AllHits all(mask, length, hits);
  m_world->bodies.convexSweepTest(&ball, transformAt(from), transformAt(from + way), all);
  std::ranges::stable_sort(hits, {}, &Hit::distance);
  return hits;
}

Colliders Space::inSphere(Vector3 centre, float radius, LayerMask mask) {
  updatePhysicsPositionsOnce();
  Colliders found;
  m_world->eachTouching(btSphereShape(radius), transformAt(centre), mask,
                        [&](Collider& collider, const Gap&) {
                          found.add(collider);
                          return !found.isFull();
                        });
  return found;
}

Colliders Space::inBox(Vector3 centre, Vector3 halfSize, Quaternion rotation, LayerMask mask) {
  updatePhysicsPositionsOnce();
  Colliders found;
  btBoxShape box(toBullet(halfSize));
  m_world->eachTouching(box, transformAt(centre, rotation), mask, [&](Collider& collider, const Gap&) {
    found.add(collider);
    return !found.isFull();
  });
  return found;
}

bool Space::anythingWithin(Vector3 centre, float radius, LayerMask mask) {
  updatePhysicsPositionsOnce();
  bool found = false;
  m_world->eachTouching(btSphereShape(radius), transformAt(centre), mask, [&](Collider&, const Gap&) {
    found = true;
    return false;
  });
  return found;
}

// ---- Physics steps, triggers and the movement of characters

void Space::simulatePhysics() {
  copyAllToPhysics();
  if (std::ranges::any_of(m_colliders,
                          [](Collider* c) { return c->m_solid->body() && c->m_solid->body()->isActive(); })) {
    m_world->bodies.stepSimulation(clock().delta, 0);
    for (Collider* collider : m_colliders) {
      if (collider->m_solid->body()) copyFromPhysics(static_cast<FreeBody&>(*collider));
    }
  }
  raiseTriggerEvents();
}

void Space::copyFromPhysics(FreeBody& body) {
  Collider::Solid& solid = *body.m_solid;
  if (!solid.object->isActive() && body.m_lastVelocity == Vector3{} && body.m_lastSpin == Vector3{}) return;
  const btTransform& place = solid.object->getWorldTransform();
  const Quaternion rotation = fromBullet(place.getRotation());
  body.object().setRotation(rotation);
  body.object().setPosition(fromBullet(place.getOrigin()) - rotation * (solid.form.scale * body.centre));
  solid.placeVersion = body.object().placeVersion();
  body.velocity = body.m_lastVelocity = fromBullet(solid.body()->getLinearVelocity());
  body.spin = body.m_lastSpin = fromBullet(solid.body()->getAngularVelocity());
}

// Raises the events `touched` and `left` of all triggers.
void Space::raiseTriggerEvents() {
  struct News {
    Ref<Collider> trigger, other;
    // Serial number of the trigger. If it has changed, the trigger was disabled meanwhile, and gets no event.
    uint64_t life;
    bool begins;
  };
  std::vector<News> news;
  for (Collider* trigger : m_colliders) {
    if (!trigger->trigger) continue;
    Collider::Solid& solid = *trigger->m_solid;
    std::vector<Ref<Collider>> now;
    m_world->eachTouching(*solid.shape, solid.object->getWorldTransform(), trigger->hears,
                          [&](Collider& other, const Gap&) {
                            if (&other.object() != &trigger->object()) now.push_back(other);
                            return true;
                          });
    std::ranges::sort(now, {}, [](Ref<Collider> c) { return c->m_solid->serial; });
    for (auto other : solid.touching) {
      if (other && std::ranges::find(now, other) == now.end())
        news.push_back({trigger, other, solid.serial, false});
    }
    for (auto other : now) {
      if (std::ranges::find(solid.touching, other) == solid.touching.end()) {
        news.push_back({trigger, other, solid.serial, true});
      }
    }
    solid.touching = std::move(now);
  }
  // Raise the events only now, because listeners may create, move and destroy colliders.
  for (auto& [trigger, other, life, begins] : news) {
    if (!trigger || !other || !trigger->m_solid || trigger->m_solid->serial != life) continue;
    if (begins && !other->m_solid) continue;
    (begins ? trigger->touched : trigger->left)(other);
  }
}

// Moves the capsule by `step`, and lets it slide along walls.
void Space::moveCapsule(CharacterCapsule& capsule, Vector3 step) {
  SceneObject& object = capsule.object();
  if (!capsule.m_solid) return object.setPosition(object.position() + step);
  updatePhysicsPositionsOnce();
  copyToPhysics(capsule);
  Collider::Solid& solid = *capsule.m_solid;
  btTransform place = solid.object->getWorldTransform();
  const btVector3 start = place.getOrigin();
  const float longest = std::max(0.1f, solid.shape->getMargin() / 2);
  const int parts = std::max(1, static_cast<int>(std::ceil(length(step) / longest)));
  for (int part = 0; part < parts; ++part) {
    place.setOrigin(place.getOrigin() + toBullet(step / parts));
    for (int tries = 0; tries < 4; ++tries) {
      Vector3 out;
      float deepest = 1e-3f;
      m_world->eachTouching(
          *solid.shape, place, blockingLayers(object.layer),
          [&](Collider& other, const Gap& gap) {
            const Vector3 aside{gap.away.x, 0, gap.away.z};
            // `slope` is near 0 if the other shape is directly below the capsule: then that shape is ground,
            // not an obstacle.
            const float slope = length(aside);
            if (other.trigger || &other == &capsule || slope < 0.3f || -gap.distance <= deepest) return true;
            deepest = -gap.distance;
            out = aside * (deepest / (slope * slope));
            return true;
          },
          Depth::Measured);
      if (out == Vector3{}) break;
      place.setOrigin(place.getOrigin() + toBullet(out));
    }
  }
  object.setPosition(object.position() + fromBullet(place.getOrigin() - start));
  copyToPhysics(capsule);
}
