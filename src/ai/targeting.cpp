#include "ai/targeting.h"

#include <cmath>

#include "fight/characters/physics_body.h"
#include "fight/commands/character_control.h"
#include "fight/dungeon/queries.h"

namespace AiView {
using namespace GameLogic;

namespace {
constexpr float sameDistance = 2;

bool isOldTargetAsGood(const CharacterInstance& character, const CharacterInstance& old,
                       const CharacterInstance& other) {
  if (old.IsPlayerCharacter || old.IsDead) return false;
  return std::abs(PhysicsUtil::DistBetween(character, old) - PhysicsUtil::DistBetween(character, other)) <=
         sameDistance;
}
}  // namespace

Fighter HeroTargetingAiBehaviour::candidate() const {
  const auto seen = getClosestHighestAgroEnemyCharacter(*Character, true);
  return seen ? seen : getClosestHighestAgroEnemyCharacter(*Character, false);
}

void HeroTargetingAiBehaviour::update(float) {
  const Fighter found = candidate(), old = Character->TargetCharacter;
  if (found && old && (old == found || isOldTargetAsGood(*Character, *old, *found))) return;
  CmdSetCharacterTarget(*Character, found);
}

void ObedientTargetingAiBehaviour::update(float dt) {
  if (continueOrder()) return CmdSetCharacterTarget(*Character, findBlockingEnemy(), m_order);
  HeroTargetingAiBehaviour::update(dt);
}

bool ObedientTargetingAiBehaviour::continueOrder() {
  // Seconds until the monster stops trying to reach the place that the player has tapped. It cannot reach
  // every place.
  constexpr double patience = 3;
  if (m_order != Character->ManualTargetPos) m_givesUpAt = now(*Character) + patience;
  m_order = Character->ManualTargetPos;
  if (!m_order) return false;
  if (isOnItsWay(*Character) && now(*Character) < m_givesUpAt) return true;
  // End the player's order, also for the other characters that follow it.
  for (auto& other : allCharacters()) {
    if (other && other->IsPlayerCharacter && other->ManualTargetPos == m_order)
      CmdSetCharacterTarget(*other, {});
  }
  return false;
}

Fighter ObedientTargetingAiBehaviour::findBlockingEnemy() const {
  // About the cosine of 45 degrees. Enemies farther to the side do not block the way.
  constexpr float ahead = 0.7f;
  const Vector3 here = Character->position(), way = groundDirection(here, *m_order);
  return getClosestMatchingEnemyCharacter(*Character, false, [&](const CharacterInstance& enemy) {
    return characterWithinAttackDistance(*Character, enemy) &&
           dot(way, groundDirection(here, enemy.position())) > ahead;
  });
}

Fighter SpiderTargetingBehaviour::candidate() const {
  const auto isFree = [](const CharacterInstance& enemy) {
    return !enemy.has(data::CharacterCondition::Webbed);
  };
  const auto free = getClosestMatchingEnemyCharacter(*Character, true, isFree);
  return free ? free : getClosestEnemyCharacter(*Character);
}

void MonsterTargetingAiBehaviour::update(float) {
  CmdSetCharacterTarget(*Character, Character->IsBoss ? getBossTargetEnemyCharacter(*Character, false)
                                                      : getClosestEnemyCharacter(*Character));
}
}  // namespace AiView
