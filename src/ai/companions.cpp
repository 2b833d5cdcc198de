#include "ai/companions.h"

#include "ai/casting.h"
#include "data/config/gameplay.h"
#include "engine/system/random.h"
#include "fight/characters/physics_body.h"
#include "fight/combat/attack.h"
#include "fight/commands/character_control.h"
#include "fight/dungeon/queries.h"

namespace AiView {
using namespace GameLogic;
using App::ConfigGameplay::PASSIVE_HP_REGEN_PROXIMITY_THRESHOLD;

Fighter leaderOf(const CharacterInstance& character) {
  return character.IsPlayerCharacter ? activeMonster() : nullptr;
}

bool canHelpersChooseEnemies(const CharacterInstance& leader, float maxLeaderToTarget) {
  const auto target = leader.TargetCharacter;
  return !leader.ManualTargetPos &&
         (!target || PhysicsUtil::DistBetween(leader, *target) <= maxLeaderToTarget);
}

void copyTargetAndDestination(CharacterInstance& character, const CharacterInstance& leader) {
  CmdSetCharacterTarget(character, leader.TargetCharacter, leader.ManualTargetPos);
}

bool isRepositioning(const CharacterInstance& character) {
  // A helper with a target does not count as repositioning: even while it walks, it must react when its
  // leader attacks another enemy.
  return !character.TargetCharacter && isOnItsWay(character);
}

double chooseNextMoveTime(const CharacterInstance& character) {
  return now(character) + gameRandom().between(2, 2.5f);
}

// ---- SupportCloneAiBehaviour and CompanionMeleeAiBehaviour, for characters that fight in melee

void SupportCloneAiBehaviour::moveBehindTarget() {
  constexpr float behind = 1.5f;
  const auto target = Character->TargetCharacter;
  if (!target) return;
  const Vector3 back = target->PhysicsBody->object().forward() * -behind;
  const Vector3 spot =
      calculateNearestEmptySpot(target->PhysicsBody->scene(), target->position() + back, back, 6);
  if (canReach(*Character, spot)) goTo(*Character, spot);
  m_seekTacticalPosition = false;
}

void SupportCloneAiBehaviour::update(float dt) {
  if (isRepositioning(*Character)) return m_movementBehaviour.update(dt);
  const auto leader = leaderOf(*Character);
  if (leader && !canHelpersChooseEnemies(*leader, PASSIVE_HP_REGEN_PROXIMITY_THRESHOLD)) {
    copyTargetAndDestination(*Character, *leader);
    m_seekTacticalPosition = true;
    return m_movementBehaviour.update(dt);
  }
  m_targetingAiBehaviour.update(dt);
  if (m_seekTacticalPosition) return moveBehindTarget();
  m_movementBehaviour.update(dt);
  if (m_movementBehaviour.canStrike()) startMeleeAttack(*Character, *Character->TargetCharacter);
}

void CompanionMeleeAiBehaviour::update(float dt) {
  if (!Character->IsExecutingSkill) SupportCloneAiBehaviour::update(dt);
}

// ---- CompanionRangedAiBehaviour, for characters that shoot

CompanionRangedAiBehaviour::CompanionRangedAiBehaviour(Fighter character)
    : AiBehaviour(character), m_seekTacticalPositionTime(now(*character)) {}

// Sends the character beside or behind the enemy, preferably to a place with a clear view of the enemy and no
// others nearby.
void CompanionRangedAiBehaviour::moveNear(const CharacterInstance& enemy) {
  constexpr int tries = 20;
  const float range = Character->AttackRange(), apart = 0.75f * range;
  const Quaternion turned = enemy.PhysicsBody->object().rotation();
  const std::array sides{Vector3{-apart, 0, 0}, Vector3{apart, 0, 0}, Vector3{0, 0, -apart}};
  std::optional<Vector3> place;
  for (int i = 0; i < tries; ++i) {
    const Vector3 jitter{gameRandom().between(-0.5f, 0.5f), 0, gameRandom().between(-0.5f, 0.5f)};
    const Vector3 beside = turned * sides[size_t(gameRandom().whole(0, 3))] + jitter;
    const Vector3 spot =
        calculateNearestEmptySpot(enemy.PhysicsBody->scene(), enemy.position() + beside, {}, 6);
    if (!canReach(*Character, spot)) continue;
    place = spot;
    const bool isSafe = getEnemiesWithinRadius(*Character, spot, range / 2).empty();
    if (isSafe && lineOfSightCharacterToCharacter(*Character, enemy)) break;
  }
  if (place) goTo(*Character, *place);
}

void CompanionRangedAiBehaviour::update(float dt) {
  if (Character->IsExecutingSkill) return;
  if (isRepositioning(*Character)) {
    m_seekTacticalPositionTime = chooseNextMoveTime(*Character);
    return m_movementBehaviour.update(dt);
  }
  const auto leader = leaderOf(*Character);
  if (leader && !canHelpersChooseEnemies(*leader, PASSIVE_HP_REGEN_PROXIMITY_THRESHOLD)) {
    copyTargetAndDestination(*Character, *leader);
    m_seekTacticalPositionTime = now(*Character);
    return m_movementBehaviour.update(dt);
  }
  const auto nearest = getClosestEnemyCharacter(*Character);
  if (m_seekTacticalPositionTime > 0 && now(*Character) >= m_seekTacticalPositionTime) {
    m_seekTacticalPositionTime = 0;
    return nearest ? moveNear(*nearest) : void();
  }
  if (nearest && PhysicsUtil::DistBetween(*Character, *nearest) < Character->AttackRange() / 2) {
    m_seekTacticalPositionTime = now(*Character);
    return;
  }
  m_targetingAiBehaviour.update(dt);
  m_movementBehaviour.update(dt);
  if (m_movementBehaviour.canShoot() && !useAnySkill(*Character))
    startRangedAttack(*Character, *Character->TargetCharacter);
}
}  // namespace AiView
