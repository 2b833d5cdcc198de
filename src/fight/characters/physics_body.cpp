#include "fight/characters/physics_body.h"

#include <algorithm>

#include "data/characters/bodies.h"
#include "data/characters/limits.h"
#include "data/config/gameplay.h"
#include "data/world/district_definition.h"
#include "engine/scene/scene.h"
#include "engine/space/space.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/room.h"
#include "fight/skills/skill_system.h"
#include "player/binder.h"
#include "player/game_state.h"
#include "player/tables/database.h"

namespace GameLogic {
namespace {
constexpr float height = 4;
// A push or throw can move a character at most this many metres away from walkable ground.
constexpr float maxDistanceOffGround = 0.5f;
}  // namespace

float groundDistance(Vector3 a, Vector3 b) { return distance(Vector2{a.x, a.z}, Vector2{b.x, b.z}); }
Vector3 groundDirection(Vector3 from, Vector3 to) {
  return normalised(Vector3{to.x - from.x, 0, to.z - from.z});
}

namespace PhysicsUtil {
float DistBetween(const CharacterInstance& a, const CharacterInstance& b) {
  return distance(a.position(), b.position());
}
float DistBetween(const CharacterInstance& a, Vector3 worldPt) { return distance(a.position(), worldPt); }

void ApplyDrag(Vector3& velocity, float dragPerSecond, float time) {
  velocity *= std::max(0.f, 1 - dragPerSecond * time);
}

bool IsOnSurface(Scene& scene, Vector3 pos, float distDown, LayerMask mask) {
  return spaceOf(scene).ray(pos, {0, -1, 0}, distDown, mask).has_value();
}
bool IsOnSurfaceSphereCast(Scene& scene, Vector3 pos, float distDown, float radius, LayerMask mask) {
  return !spaceOf(scene).sweepBall(pos, {0, -1, 0}, distDown, radius, mask).empty();
}
}  // namespace PhysicsUtil

PhysicsBody::PhysicsBody(Walker& w, CharacterCapsule& c) : walker(w), capsule(c) {
  capsule->height = height;
  capsule->centre = {0, height / 2, 0};
}

void PhysicsBody::setSolidAndMobile(bool solid) {
  walker->setEnabled(solid);
  capsule->setEnabled(solid);
}

void PhysicsBody::adaptToCharacter() {
  const CharacterInstance& character = *AttachedCharacter;
  const auto& body = data::bodyOf(character.Prefab());
  walker->radius = capsule->radius = body.m_radius * (body.m_radiusGrows ? character.Size() : 1);
  const auto* agent = tableRow<data::CharacterAgentDatabase>(data::sharedRowIdOf(character.Prefab()));
  // A clone makes way for its boss. Otherwise, clones on their way to the squad would push the boss along the
  // street, and the whole fight with it.
  walker->avoidancePriority = agent->m_avoidencePriority + character.IsBossClone;
  walker->stoppingDistance = agent->m_stoppingDistance;
  walker->acceleration = agent->m_acceleration;
  walker->turningSpeed = agent->m_angularSpeed;
}

bool PhysicsBody::rotatedEnoughForMovement() const {
  const Vector3 facing = groundDirection({}, AttachedCharacter->Facing);
  // If `Facing` is zero, the attack need not wait until the character has turned. This test also skips the
  // wait if `Facing` is exactly north or south.
  if (facing.x == 0) return true;
  const Quaternion a = Quaternion::looking(facing), b = object().rotation();
  return std::abs(a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w) >=
         App::ConfigGameplay::ROTATION_STEERING_THRESHOLD;
}

void PhysicsBody::fixedStep() {
  CharacterInstance& character = *AttachedCharacter;
  if (isSolid() && character.ExternallyControlled.on()) moveThrown(character.Velocity * float(clock().delta));
  if (character.Velocity == Vector3{}) {
    character.RunAccelerationTimer.reset();
  } else {
    character.RunAccelerationTimer.tick(float(clock().delta));
  }
}

void PhysicsBody::update() {
  const CharacterInstance& character = *AttachedCharacter;
  if (!isSolid()) return;
  updateWalker(character);
  turnGraduallyToFacing(character);
}

// Lets the character walk at the speed of its Velocity, towards its Destination if it has one. Stops it while
// it must not walk, such as during a skill.
void PhysicsBody::updateWalker(const CharacterInstance& character) {
  walker->stopped = character.Velocity == Vector3{} || character.ExternallyControlled.on() ||
                    character.IsExecutingSkill || character.IsExecutingAnimation ||
                    character.HasMovementRestriction();
  if (walker->stopped) return;
  walker->speed = length(character.Velocity);
  walker->destination = character.Destination.value_or(object().position() + normalised(character.Velocity));
}

// Turns a standing character towards its Facing. A walking one is turned by its Walker.
void PhysicsBody::turnGraduallyToFacing(const CharacterInstance& character) {
  const Vector3 facing = groundDirection({}, character.Facing);
  if (facing == Vector3{} || !walker->stopped) return;
  const Quaternion wanted = Quaternion::looking(facing);
  const float left = angleBetween(object().rotation(), wanted);
  if (left < 0.01f) return;
  const float share = character.ExternallyControlled.on()
                          ? 1
                          : std::min(1.f, walker->turningSpeed * float(clock().delta) / left);
  object().setRotation(slerp(object().rotation(), wanted, share));
}

// Moves a character that is pushed or dashes. At the edge of the district, moves it back and ends its skills.
void PhysicsBody::moveThrown(Vector3 step) {
  const Vector3 before = object().position();
  if (const auto room = activeRoom(); room && room->District && !room->District->covers(before + step)) {
    Binder::NewSkillSystem->processor().StopCharacterSkills(*AttachedCharacter, false);
    step = -step;
  }
  const auto canStand = [this](Vector3 place) {
    return navigationOf(scene()).nearest(place, maxDistanceOffGround).has_value();
  };
  if (step == Vector3{} || !canStand(before + step)) return;
  capsule->move(step);
  // Undo the step if a wall has pushed the character off the street.
  if (!canStand(object().position())) object().setPosition(before);
}
}  // namespace GameLogic
