#pragma once
#include <memory>

#include "engine/scene/component.h"

ENUM(ColliderShape, Box, Sphere, Capsule)

// A simple shape that stands for its object in collisions, rays and triggers.
class Collider : public Component {
 public:
  ColliderShape shape = ColliderShape::Box;
  Vector3 centre;
  Vector3 size{1, 1, 1};        // lengths of the sides, in metres; only for a box
  float radius = 0.5f;          // only for a sphere or capsule
  float height = 2;             // only for a capsule: length along the object's y axis, from end to end
  bool trigger = false;         // if true, the collider stops nothing, but raises `touched` and `left`
  LayerMask hears = AllLayers;  // only for a trigger: the layers whose colliders it notices

  // Raised by a trigger; `left` is not raised when the other collider is destroyed.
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

// The collider of a character: an upright capsule that slides along obstacles.
class CharacterCapsule : public Collider {
 public:
  CharacterCapsule();
  // Moves the object at once, before the next physics step.
  void move(Vector3 step);

  COMPONENT(CharacterCapsule)
};

// An object that physics moves, such as a box in the street.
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
  // The values after the last physics step, to notice when other code changes them.
  Vector3 m_lastVelocity, m_lastSpin;
};
