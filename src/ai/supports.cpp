#include "ai/supports.h"

#include "ai/casting.h"
#include "ai/companions.h"
#include "data/config/perks.h"
#include "engine/system/random.h"
#include "fight/characters/physics_body.h"
#include "fight/combat/attack.h"
#include "fight/combat/blink_system.h"
#include "fight/dungeon/queries.h"
#include "player/binder.h"

namespace AiView {
using namespace GameLogic;

namespace {
// Helpers and pets teleport to a place this many metres ahead of the player's monster.
constexpr float besideLeader = 2;
}  // namespace

bool blinkToLeaderIfFar(CharacterInstance& character) {
  constexpr double breath = 0.6;
  const auto leader = leaderOf(character);
  if (!leader) return false;
  const Vector3 ahead = leader->position() + leader->PhysicsBody->object().forward() * besideLeader;
  if (!canBlink(character, ahead)) return false;
  GameLogic::Binder::BlinkSystem->blinkCharacter(character, ahead, breath);
  return true;
}

Vector3 walkableSpotFor(const CharacterInstance& character, Vector3 centre, Vector3 direction,
                        float distance) {
  return calculateNearestEmptySpot(character.PhysicsBody->scene(), centre + direction * distance, direction,
                                   2);
}

Vector3 randomDirection() {
  return Quaternion::around({0, 1, 0}, gameRandom().between(0, 360)) * Vector3{0, 0, 1};
}

// ---- Movement and targets of helpers

SupportAiBehaviour::SupportAiBehaviour(Fighter character, const std::vector<data::PerkType>& perks)
    : AiBehaviour(character), m_seekTacticalPositionTime(now(*character)) {
  for (const auto perk : perks)
    character->SupportPerks.push_back({perk, App::ConfigPerks::GetBestModifier(perk)});
}

void SupportAiBehaviour::seekTacticalPosition() { m_seekTacticalPositionTime = now(*Character); }

void SupportAiBehaviour::update(float dt) {
  const auto leader = leaderOf(*Character);
  if (!leader || canHelpersChooseEnemies(*leader, leash)) return fight(dt);
  copyTargetAndDestination(*Character, *leader);
  m_movementBehaviour.update(dt);
  seekTacticalPosition();
}

void SupportAiBehaviour::fight(float dt) {
  if (isRepositioning(*Character)) {
    m_movementBehaviour.update(dt);
    m_seekTacticalPositionTime = chooseNextMoveTime(*Character);
    return;
  }
  if (blinkToLeaderIfFar(*Character)) return;
  if (m_seekTacticalPositionTime > 0 && now(*Character) >= m_seekTacticalPositionTime)
    return moveToTacticalPosition();
  const auto nearest = getClosestEnemyCharacter(*Character);
  if (nearest && PhysicsUtil::DistBetween(*Character, *nearest) < Character->AttackRange() / 2)
    return seekTacticalPosition();
  chooseTarget(dt);
  m_movementBehaviour.update(dt);
}

void SupportAiBehaviour::moveToTacticalPosition() {
  constexpr int tries = 20;
  m_seekTacticalPositionTime = 0;
  const auto enemy = getClosestEnemyCharacter(*Character);
  if (!enemy || !getClosestEnemyCharacter(*Character, true)) return;
  for (int i = 0; i < tries; ++i) {
    const Vector3 spot =
        walkableSpotFor(*Character, enemy->position(), randomDirection(), Character->AttackRange());
    if (isSafeAndReachable(spot)) return goTo(*Character, spot);
  }
}

bool SupportAiBehaviour::isSafeAndReachable(Vector3 spot) const {
  const auto leader = leaderOf(*Character);
  if (Character->IsPet && leader && groundDistance(spot, leader->position()) <= besideLeader) return false;
  return getEnemiesWithinRadius(*Character, spot, Character->AttackRange() / 2).empty() &&
         canReach(*Character, spot);
}

// ---- Attacks and skills of helpers

void SupportMeleeAttackAiBehaviour::update(float dt) {
  SupportAiBehaviour::update(dt);
  if (!m_movementBehaviour.canStrike()) return;
  startMeleeAttack(*Character, *Character->TargetCharacter);
  seekTacticalPosition();
}

void SupportRangedAttackAiBehaviour::update(float dt) {
  SupportAiBehaviour::update(dt);
  Character->IsInAttackMode = m_movementBehaviour.canShoot();
  if (Character->IsInAttackMode) startRangedAttack(*Character, *Character->TargetCharacter);
}

SupportSkillUseAiBehaviour::SupportSkillUseAiBehaviour(Fighter character, bool requireLineOfSight,
                                                       const std::vector<data::PerkType>& perks)
    : SupportAiBehaviour(character, perks),
      RequiredLineOfSight(requireLineOfSight),
      m_skillTimer(attackPeriodWithoutBuffs(*character)) {}

void SupportSkillUseAiBehaviour::preUpdate(float dt) {
  if (!Character->IsExecutingSkill) m_skillTimer.tick(dt);
}

void SupportSkillUseAiBehaviour::update(float dt) {
  SupportAiBehaviour::update(dt);
  if (!m_skillTimer.Idle() || !m_movementBehaviour.canStrike()) return;
  const CharacterInstance& target = *Character->TargetCharacter;
  if (RequiredLineOfSight && !lineOfSightCharacterToCharacter(*Character, target)) return;
  m_skillTimer.reset();
  seekTacticalPosition();
  useAnySkill(*Character);
}
}  // namespace AiView
