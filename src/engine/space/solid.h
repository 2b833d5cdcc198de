#pragma once
#include <btBulletDynamicsCommon.h>

#include "engine/space/collider.h"

inline btVector3 toBullet(Vector3 v) { return {v.x, v.y, v.z}; }
inline btQuaternion toBullet(Quaternion q) {
  return q == Quaternion{0, 0, 0, 0} ? btQuaternion::getIdentity() : btQuaternion{q.x, q.y, q.z, q.w};
}
inline Vector3 fromBullet(const btVector3& v) { return {v.x(), v.y(), v.z()}; }
inline Quaternion fromBullet(const btQuaternion& q) { return {q.x(), q.y(), q.z(), q.w()}; }

// All values on which a collider's physics shape depends. If one changes, the shape is built again.
struct Form {
  ColliderShape shape;
  Vector3 centre, size, scale;
  float radius, height;
  bool trigger, upright;
  bool operator==(const Form&) const = default;
};

struct Collider::Solid {
  Form form;
  std::unique_ptr<btConvexShape> shape;
  std::unique_ptr<btCollisionObject> object;
  unsigned placeVersion = 0;
  uint64_t serial = 0;
  // Only for a trigger: the colliders that touched it after the last physics step.
  std::vector<Ref<Collider>> touching;

  btRigidBody* body() const { return btRigidBody::upcast(object.get()); }
};
