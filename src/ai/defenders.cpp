#include "ai/defenders.h"

#include <algorithm>

#include "ai/bosses.h"
#include "ai/casting.h"
#include "data/config/gameplay.h"
#include "data/enums/ai_behaviour_type.h"
#include "engine/system/log.h"
#include "fight/characters/physics_body.h"
#include "fight/commands/character_control.h"
#include "fight/dungeon/queries.h"
#include "player/characters/character.h"

namespace AiView {
using namespace GameLogic;
using data::AiBehaviourType;

namespace {
std::unique_ptr<AiBehaviour> createPrimaryAi(Fighter who) {
  const auto& kind = *who->Character;
  if (who->IsBoss && kind.BossAiBehaviour == AiBehaviourType::BossCaster)
    return std::make_unique<BossCasterAiBehaviour>(who);
  if (who->IsBoss && kind.BossAiBehaviour == AiBehaviourType::BossSummoner)
    return std::make_unique<BossSummonerAiBehaviour>(who);
  switch (kind.CoreAiBehaviour) {
    case AiBehaviourType::MonsterMelee: return std::make_unique<MonsterMeleeAiBehaviour>(who);
    case AiBehaviourType::MonsterRanged: return std::make_unique<MonsterRangedAiBehaviour>(who);
    case AiBehaviourType::MonsterRangedToMelee: return std::make_unique<MonsterRangedToMeleeAiBehaviour>(who);
    case AiBehaviourType::MonsterFireblast: return std::make_unique<MonsterFireblastAiBehaviour>(who);
    case AiBehaviourType::MonsterPuffer: return std::make_unique<MonsterPufferAiBehaviour>(who);
    default: break;
  }
  logError("No suitable attack AI behaviour specified for " + std::string(kind.Name));
  return nullptr;
}
}  // namespace

// ---- Defenders that wait for an enemy

IdleUntilWithinAggroDistanceAiBeheaviour::IdleUntilWithinAggroDistanceAiBeheaviour(Fighter character)
    : AiBehaviour(character), m_primaryAi(createPrimaryAi(character)) {}

void IdleUntilWithinAggroDistanceAiBeheaviour::preUpdate(float dt) {
  if (m_primaryAi) m_primaryAi->preUpdate(dt);
}

bool IdleUntilWithinAggroDistanceAiBeheaviour::hasEnemyNearby() const {
  using namespace App::ConfigGameplay;
  const auto near = [&](float range) {
    return getEnemiesWithinRadius(*Character, Character->position(), range);
  };
  return !near(AGGRO_RANGE_IDLE).empty() || std::ranges::any_of(near(AGGRO_RANGE_ALARMED), [](auto& enemy) {
    return bool(enemy->TargetCharacter);
  });
}

void IdleUntilWithinAggroDistanceAiBeheaviour::update(float dt) {
  m_provoked = m_provoked || hasEnemyNearby();
  if (m_provoked && m_primaryAi) m_primaryAi->update(dt);
}

IdleUntilProvokedAiBehaviour::IdleUntilProvokedAiBehaviour(Fighter character) : AiBehaviour(character) {
  if (character->UsesRangedAttack()) {
    m_attackBehaviour = std::make_unique<PursuitAndRangedAttackAiBehaviour>(character);
  } else {
    m_attackBehaviour = std::make_unique<PursuitAndMeleeAttackAiBehaviour>(character);
  }
}
void IdleUntilProvokedAiBehaviour::update(float dt) {
  if (Character->CurrentHp < Character->MaxLife()) m_attackBehaviour->update(dt);
}

// ---- Defenders that fight. In the names of these classes, "Monster" means a defender

void MonsterMeleeAiBehaviour::update(float dt) {
  if (Character->Stunned()) return;
  m_targetingBehaviour.update(dt);
  if (Character->TargetCharacter && chargeAnySkill(*Character, m_skillRoutine)) return;
  m_attackBehaviour.update(dt);
}

void MonsterRangedAiBehaviour::update(float dt) {
  m_targetingBehaviour.update(dt);
  if (Character->TargetCharacter && useAnySkill(*Character)) return;
  m_attackBehaviour.update(dt);
}

void MonsterRangedToMeleeAiBehaviour::update(float dt) {
  m_targetingBehaviour.update(dt);
  m_attackBehaviour.update(dt);
}

void MonsterFireblastAiBehaviour::update(float dt) {
  constexpr float buildup = 1, remainder = 2.5f;
  m_blastTimer.tick(dt);
  if (!m_blastTimer.Idle()) return;
  m_targetingBehaviour.update(dt);
  const auto target = Character->TargetCharacter;
  if (!target) return stopAndLeaveAttackMode(*Character);
  CmdSetCharacterVelocityAndFacing(*Character, {},
                                   groundDirection(Character->position(), target->position()));
  if (!characterWithinAttackDistance(*Character, *target) ||
      !Character->PhysicsBody->rotatedEnoughForMovement())
    return;
  m_blastTimer.set(buildup + remainder);
  useAnySkill(*Character);
}

void MonsterPufferAiBehaviour::update(float dt) {
  m_targetingBehaviour.update(dt);
  m_attackBehaviour.update(dt);
}
}  // namespace AiView
