#include "ai/attacks.h"

#include "ai/casting.h"
#include "data/config/gameplay.h"
#include "fight/characters/physics_body.h"
#include "fight/combat/attack.h"
#include "fight/dungeon/queries.h"
#include "player/characters/character_instance_data.h"

namespace AiView {
using namespace GameLogic;

namespace {
bool shouldStandStill(const CharacterInstance& character) {
  const auto target = character.TargetCharacter;
  if (!target) return !character.ManualTargetPos || character.RemainInPlaceOnGuard;
  return character.RemainInPlaceOnGuard &&
         PhysicsUtil::DistBetween(character, *target) > App::ConfigGameplay::AGGRO_RANGE_IDLE;
}
}  // namespace

void PursuitAndMeleeAttackAiBehaviour::update(float dt) {
  if (Character->Stunned()) return;
  if (shouldStandStill(*Character)) return stopAndLeaveAttackMode(*Character);
  m_pursuitBehaviour.update(dt);
  Character->IsInAttackMode = m_pursuitBehaviour.canStrike();
  if (Character->IsInAttackMode) startMeleeAttack(*Character, *Character->TargetCharacter);
}

void PursuitAndRangedAttackAiBehaviour::update(float dt) {
  if (!Character->TargetCharacter) return stopAndLeaveAttackMode(*Character);
  m_pursuitBehaviour.update(dt);
  Character->IsInAttackMode = m_pursuitBehaviour.canShoot();
  if (Character->IsInAttackMode) startRangedAttack(*Character, *Character->TargetCharacter);
}

void PursuitAndRangedMeleeAttackAiBehaviour::update(float dt) {
  constexpr float armsLength = 3;
  const auto target = Character->TargetCharacter;
  if (!target || PhysicsUtil::DistBetween(*Character, *target) < armsLength)
    return m_meleeAttackBehaviour.update(dt);
  m_rangedAttackBehaviour.update(dt);
}

StationarySkillUseAiBehaviour::StationarySkillUseAiBehaviour(Fighter character)
    : AiBehaviour(character), m_skillTimer(attackPeriodWithoutBuffs(*character)) {}

void StationarySkillUseAiBehaviour::preUpdate(float dt) {
  if (!Character->IsExecutingSkill) m_skillTimer.tick(dt);
}

void StationarySkillUseAiBehaviour::update(float) {
  const auto target = Character->TargetCharacter;
  stopAndLeaveAttackMode(*Character);
  if (!m_skillTimer.Idle() || !target || !characterWithinAttackDistance(*Character, *target)) return;
  m_skillTimer.reset();
  useAnySkill(*Character);
}
}  // namespace AiView
