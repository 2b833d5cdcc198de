#pragma once
#include <array>
#include <memory>
#include <optional>
#include <vector>

#include "engine/scene/component.h"
#include "engine/space/collider.h"

struct Hit {
  Ref<Collider> collider;
  Vector3 point;
  float distance = 0;  // metres from the start of the ray or sweep
};

// The colliders that a search has found, at most MAX_COLLIDERS. If there are more, the rest is missing.
class Colliders {
 public:
  static constexpr size_t MAX_COLLIDERS = 100;
  Collider* const* begin() const { return m_found.data(); }
  Collider* const* end() const { return m_found.data() + m_count; }
  size_t size() const { return m_count; }
  bool isFull() const { return m_count == MAX_COLLIDERS; }
  void add(Collider& collider) { m_found[m_count++] = &collider; }

 private:
  std::array<Collider*, MAX_COLLIDERS> m_found;
  size_t m_count = 0;
};

// Holds the enabled colliders of a scene, searches them, and runs their physics.
//
// Searches find triggers, too. They can still find an object at its old position if it has moved in this
// frame.
class Space : public Component {
 public:
  Space();
  ~Space() override;

  // Returns where the ray first meets a collider. Colliders inside which the ray begins do not count.
  std::optional<Hit> ray(Vector3 from, Vector3 direction, float length, LayerMask = AllLayers);
  // Whether ray() finds no collider of these layers between the two points, or finds `target` first.
  bool hasLineOfSight(Vector3 from, Vector3 to, LayerMask, const Collider* target = nullptr);
  // Returns all colliders that a ball of this radius meets on its way, the nearest first.
  std::vector<Hit> sweepBall(Vector3 from, Vector3 direction, float length, float radius,
                             LayerMask = AllLayers);
  Colliders inSphere(Vector3 centre, float radius, LayerMask = AllLayers);
  Colliders inBox(Vector3 centre, Vector3 halfSize, Quaternion, LayerMask = AllLayers);
  bool anythingWithin(Vector3 centre, float radius, LayerMask = AllLayers);
  // Copies the colliders' positions to the physics library. Does nothing if no time has passed since the last
  // copy.
  void updatePhysicsPositionsOnce();

  void simulatePhysics() override;

 private:
  friend class Collider;
  friend class CharacterCapsule;
  struct World;
  void add(Collider&);
  void remove(Collider&);
  void createCollisionObject(Collider&);
  void copyToPhysics(Collider&);
  void copyAllToPhysics();
  void copyFromPhysics(FreeBody&);
  void raiseTriggerEvents();
  void moveCapsule(CharacterCapsule&, Vector3 step);

  std::unique_ptr<World> m_world;
  std::vector<Collider*> m_colliders;  // all enabled colliders, in the order in which they were enabled
  uint64_t m_made = 0;
  double m_readAt = -1, m_readInStep = -1;
};

Space& spaceOf(Scene&);
