#pragma once
#include <memory>

#include "engine/scene/component.h"

ENUM(ColliderShape, Box, Sphere, Capsule)

// What can be seen, hit and bumped into: a simple shape around its object, with which it moves, turns and
// grows. Its fields may change at any time.
class Collider : public Component {
 public:
  ColliderShape shape = ColliderShape::Box;
  Vector3 centre;
  Vector3 size{1, 1, 1};        // of a box
  float radius = 0.5f;          // of a sphere or capsule
  float height = 2;             // of a capsule, end to end; it stands upright
  bool trigger = false;         // stops nothing, and hears what touches it
  LayerMask hears = AllLayers;  // of a trigger: whom

  // Of a trigger, after a fixed step: each collider is heard once when the touch begins and once when it
  // ends, characters and other triggers included.
  Event<Ref<Collider>> touched, left;

  Collider();
  ~Collider() override;
  void enabled() override;
  void disabled() override;

  WORDS(shape)
  FIELDS(shape, centre, size, radius, height, trigger)
  COMPONENT(Collider)

 protected:
  friend class Space;
  struct Solid;  // how the library sees it, while it is enabled
  std::unique_ptr<Solid> m_solid;
};

// The upright capsule of a character. It slides along what it meets.
class CharacterCapsule : public Collider {
 public:
  CharacterCapsule();
  void move(Vector3 step);  // at once, and seen at once

  COMPONENT(CharacterCapsule)
};

// A thing that lies still until its velocity or spin is set, or another thing hits it. Characters walk
// through it.
class FreeBody : public Collider {
 public:
  Vector3 velocity;      // units a second
  Vector3 spin;          // radians a second around each axis
  bool upright = false;  // only its owner turns it

  bool asleep() const;
  void sleep();

  FIELDS_OF(Collider, upright)
  COMPONENT(FreeBody)

 private:
  friend class Space;
  Vector3 m_lastVelocity, m_lastSpin;  // as the last step left them
};
