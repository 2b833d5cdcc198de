#include "ai/pursuit.h"

#include <algorithm>

#include "data/config/gameplay.h"
#include "engine/space/space.h"
#include "logic/characters/physics_body.h"
#include "logic/commands/character_control.h"
#include "logic/dungeon/queries.h"

namespace AiView {
using namespace GameLogic;

namespace {
constexpr float large = 1;  // the radius of whoever hides others, or keeps them from passing

// Whoever sets out gets faster by and by; with no speed at all he would never start.
float runUp(const CharacterInstance& character) {
  constexpr float slowestStart = 0.05f;
  return std::max(slowestStart, Easing::Apply(character.RunAccelerationTimer.normalizedProgress(),
                                              App::ConfigGameplay::CHARACTER_FULLSPEED_ACCELERATION_EASING));
}

// Two who are large meet beside each other: one sees them from along the street, and neither may hide the
// other. Where a friend already stands on that side, there is room in the middle.
Vector3 whereTheyMeet(const CharacterInstance& character, const CharacterInstance& target) {
  constexpr float aside = 0.6f;
  const Vector3 place = target.position();
  if (std::min(character.Radius(), target.Radius()) < large) return place;
  const float side = character.position().x < place.x ? -1 : 1;
  const float way = DistBetween(character, target);
  const bool isTaken = std::ranges::any_of(everybody(), [&](auto& other) {
    return other && !other->IsDead && other->Radius() >= large && other->isFriendlyTowards(character) &&
           other->TargetCharacter.get() == &target && DistBetween(*other, target) < way &&
           (other->position().x - place.x) * side > 0;
  });
  if (isTaken) return place;
  return place + Vector3{side * aside * (character.Radius() + target.Radius()), 0, 0};
}

// A vehicle that shoots from afar, while right behind it others wait who cannot reach the target from there.
bool keepsOthersBack(const CharacterInstance& character, const CharacterInstance& target) {
  constexpr float nearest = 0.6f, touch = 0.5f, straight = 0.5f;
  if (character.IsPlayerCharacter || character.IsBoss || character.Radius() < large) return false;
  const Vector3 here = character.position(), ahead = groundDirection(here, target.position());
  if (groundDistance(here, target.position()) < character.Radius() + target.Radius() + nearest) return false;
  return std::ranges::any_of(everybody(), [&](auto& other) {
    return other && !other->IsDead && other->TargetCharacter.get() == &target &&
           groundDistance(here, other->position()) < character.Radius() + other->Radius() + touch &&
           dot(ahead, groundDirection(other->position(), here)) > straight &&
           !characterWithinAttackDistance(*other, target);
  });
}
}  // namespace

void PursuitAiBehaviour::update(float) {
  CharacterInstance& character = *Character;
  const Fighter target = character.TargetCharacter;
  WithinAttackDistance = target && characterWithinAttackDistance(character, *target);
  const bool shoots = target && character.UsesRangedAttack();
  if (shoots) spaceOf(character.PhysicsBody->scene()).readPlacesOnce();  // all see this moment, near or far
  LineOfSightToTargetCharacter =
      shoots && WithinAttackDistance && lineOfSightCharacterToCharacter(character, *target);
  if (!target && !character.ManualTargetPos) {
    if (character.Velocity != Vector3{} && !character.Stunned())
      CmdSetCharacterVelocityAndFacing(character, {}, character.Facing);
    return;
  }
  if (!target && isHeldUp()) return CmdSetCharacterTarget(character, {});
  const Vector3 ahead =
      groundDirection(character.position(), target ? target->position() : *character.ManualTargetPos);
  const bool hasArrived = WithinAttackDistance && (!shoots || LineOfSightToTargetCharacter) &&
                          !keepsOthersBack(character, *target);
  if (hasArrived || character.Stunned()) return CmdSetCharacterVelocityAndFacing(character, {}, ahead);
  const Vector3 aim = target ? whereTheyMeet(character, *target) : *character.ManualTargetPos;
  CmdSetCharacterVelocityAndFacing(character, ahead * (character.MovementSpeed() * runUp(character)), ahead,
                                   aim);
}

// Others may stand where it was going, and it is in their way as well.
bool PursuitAiBehaviour::isHeldUp() {
  constexpr double patience = 3;  // seconds
  constexpr float step = 0.5f;
  const bool getsOn = m_errand != Character->ManualTargetPos || DistBetween(*Character, m_passed) > step;
  if (getsOn || Character->Stunned()) {
    m_errand = Character->ManualTargetPos;
    m_passed = Character->position();
    m_passedAt = now(*Character);
  }
  return now(*Character) - m_passedAt > patience;
}

bool PursuitAiBehaviour::canStrike() const {
  return Character->TargetCharacter && WithinAttackDistance &&
         Character->PhysicsBody->rotatedEnoughForMovement();
}
}  // namespace AiView
