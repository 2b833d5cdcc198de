#include "engine/space/collider.h"

#include "engine/space/solid.h"
#include "engine/space/space.h"

DEFINE_COMPONENT(Collider)
DEFINE_COMPONENT(CharacterCapsule)
DEFINE_COMPONENT(FreeBody)

Collider::Collider() = default;
Collider::~Collider() = default;
void Collider::enabled() { spaceOf(scene()).add(*this); }
void Collider::disabled() { spaceOf(scene()).remove(*this); }

CharacterCapsule::CharacterCapsule() {
  shape = ColliderShape::Capsule;
  centre = {0, 2, 0};
  height = 4;
  radius = 0.75f;
}

void CharacterCapsule::move(Vector3 step) { spaceOf(scene()).moveCapsule(*this, step); }

bool FreeBody::asleep() const { return !m_solid || !m_solid->object->isActive(); }

void FreeBody::sleep() {
  velocity = spin = m_lastVelocity = m_lastSpin = {};
  if (!m_solid) return;
  m_solid->body()->setLinearVelocity({0, 0, 0});
  m_solid->body()->setAngularVelocity({0, 0, 0});
  m_solid->body()->forceActivationState(ISLAND_SLEEPING);
}
