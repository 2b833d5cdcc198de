#pragma once
#include <memory>

#include "engine/scene/component.h"

ENUM(ColliderShape, Box, Sphere, Capsule)

// A simple shape around its object, for rays, collisions and triggers. It moves, turns and scales with the
// object.
class Collider : public Component {
 public:
  ColliderShape shape = ColliderShape::Box;
  Vector3 centre;
  Vector3 size{1, 1, 1};        // lengths of a box's sides, before the object's scale is applied
  float radius = 0.5f;          // only for a sphere or capsule
  float height = 2;             // only for a capsule: length from end to end, along the object's y axis
  bool trigger = false;         // if true, the collider stops nothing, but raises `touched` and `left`
  LayerMask hears = AllLayers;  // only for a trigger: the layers whose colliders it notices

  // Raised by a trigger when a collider begins or stops touching it. A destroyed collider raises no `left`.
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
  struct Solid;                    // the collider's data in the physics library
  std::unique_ptr<Solid> m_solid;  // null while the collider is disabled
};

// The collider of a character: an upright capsule. It slides along obstacles that it meets.
class CharacterCapsule : public Collider {
 public:
  CharacterCapsule();
  // Moves the object at once, not with the next physics step, and slides along obstacles.
  void move(Vector3 step);

  COMPONENT(CharacterCapsule)
};

// An object that physics moves, such as a box in the street. It rests until code or another FreeBody moves
// it.
class FreeBody : public Collider {
 public:
  Vector3 velocity;      // metres a second
  Vector3 spin;          // radians a second around each axis
  bool upright = false;  // if true, collisions do not turn the body

  bool asleep() const;
  void sleep();

  FIELDS_OF(Collider, upright)
  COMPONENT(FreeBody)

 private:
  friend class Space;
  // The values that `velocity` and `spin` have in the physics library. If `velocity` or `spin` differs, other
  // code has set it.
  Vector3 m_lastVelocity, m_lastSpin;
};
