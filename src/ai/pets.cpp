#include "ai/pets.h"

#include <limits>

#include "ai/casting.h"
#include "ai/companions.h"
#include "data/enums/skill_type.h"
#include "engine/system/random.h"
#include "fight/buffs/boosts.h"
#include "fight/characters/physics_body.h"
#include "fight/combat/attack.h"
#include "fight/commands/character_control.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/dungeon_boost.h"
#include "fight/dungeon/queries.h"
#include "fight/dungeon/room.h"

namespace AiView {
using namespace GameLogic;

void SupportCritterElfBehaviour::update(float dt) {
  const auto leader = leaderOf(*Character);
  if (leader && !canHelpersChooseEnemies(*leader, leash))
    m_activeAction = m_previousAction = Action::FollowHero;
  if (m_activeAction == Action::None) chooseAction();
  continueAction(dt);
  m_movementBehaviour.update(dt);
}

void SupportCritterElfBehaviour::chooseAction() {
  using enum Action;
  blinkToLeaderIfFar(*Character);
  std::vector<Action> actions;
  const bool hasBoosts =
      m_previousAction != TargetDungeonBoosts && !activeRoom()->ActiveDungeonBoosts.empty();
  if (hasBoosts) actions.push_back(TargetDungeonBoosts);
  if (m_previousAction != TargetEnemies) actions.push_back(TargetEnemies);
  if (m_previousAction != FollowHero && m_previousAction != Taunt) actions.push_back(Taunt);
  m_activeAction = m_previousAction = actions[size_t(gameRandom().whole(0, int(actions.size())))];
  m_activeActionStep = 0;
  CmdSetCharacterTarget(*Character, {});
}

void SupportCritterElfBehaviour::continueAction(float dt) {
  const auto leader = leaderOf(*Character);
  switch (m_activeAction) {
    case Action::None: break;
    case Action::FollowHero: return leader ? followLeader(*leader) : void();
    case Action::TargetDungeonBoosts: return continueFetchingBoost();
    case Action::TargetEnemies: return continueStrikingEnemy(dt);
    case Action::Taunt: return continueTaunting();
  }
}

void SupportCritterElfBehaviour::followLeader(const CharacterInstance& leader) {
  copyTargetAndDestination(*Character, leader);
  const auto target = leader.TargetCharacter;
  if (target && PhysicsUtil::DistBetween(leader, *target) <= leash) m_activeAction = Action::None;
}

void SupportCritterElfBehaviour::walkTo(Vector3 place) {
  goTo(*Character, place);
  m_activeActionStep = 1;
}

bool SupportCritterElfBehaviour::stopIfArrived(float reach) {
  const auto place = Character->ManualTargetPos;
  if (place && groundDistance(Character->position(), *place) >= reach) return false;
  CmdSetCharacterTarget(*Character, {});
  return true;
}

void SupportCritterElfBehaviour::continueFetchingBoost() {
  if (m_activeActionStep == 0) {
    const auto boost = getClosestDungeonBoostWithinRadius(*Character, std::numeric_limits<float>::max());
    if (boost) return walkTo(boost->object().position());
    m_activeAction = Action::None;
  } else if (stopIfArrived(Character->AttackRange() + Character->Radius())) {
    const auto boost =
        getClosestDungeonBoostWithinRadius(*Character, Character->AttackRange() + Character->Radius() + 1);
    if (boost) CmdActivateDungeonBoost(*boost);
    m_activeAction = Action::None;
  }
}

void SupportCritterElfBehaviour::continueStrikingEnemy(float dt) {
  if (m_activeActionStep == 0) {
    const auto enemy = getClosestEnemyCharacter(*Character);
    if (enemy)
      return walkTo(
          walkableSpotFor(*Character, enemy->position(), randomDirection(), Character->AttackRange()));
    m_activeAction = Action::None;
  } else if (m_activeActionStep == 1) {
    if (stopIfArrived(1)) m_activeActionStep = 2;
  } else {
    m_enemyTargetingBehaviour.update(dt);
    if (!m_movementBehaviour.canStrike()) return;
    startMeleeAttack(*Character, *Character->TargetCharacter);
    m_activeAction = Action::None;
  }
}

void SupportCritterElfBehaviour::continueTaunting() {
  constexpr float besideLeader = 2;
  const auto leader = leaderOf(*Character);
  if (m_activeActionStep == 0 && leader) {
    const Vector3 away = groundDirection(leader->position(), Character->position());
    return walkTo(walkableSpotFor(*Character, leader->position(), away, besideLeader));
  }
  if (m_activeActionStep == 1 && !stopIfArrived(1)) return;
  if (m_activeActionStep == 1) useAnySkill(*Character);
  m_activeActionStep = 2;
  if (!Character->IsExecutingSkill) m_activeAction = Action::None;
}
}  // namespace AiView
