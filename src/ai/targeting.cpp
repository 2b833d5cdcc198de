#include "ai/targeting.h"

#include <cmath>

#include "fight/characters/physics_body.h"
#include "fight/combat/skill_break_system.h"
#include "fight/commands/character_control.h"
#include "fight/dungeon/queries.h"
#include "player/binder.h"
#include "player/game_state.h"

namespace AiView {
using namespace GameLogic;

namespace {
constexpr float sameDistance = 2;

bool isOldTargetAsGood(const CharacterInstance& character, const CharacterInstance& old,
                       const CharacterInstance& other) {
  if (old.IsPlayerCharacter || old.IsDead) return false;
  return std::abs(DistBetween(character, old) - DistBetween(character, other)) <= sameDistance;
}
}  // namespace

bool Patience::shouldGiveUp(const CharacterInstance& character, Fighter chosen, float dt) {
  // Seconds for which the target may be out of range before the character gives it up.
  constexpr float patience = 1.5f;
  const bool isInRange =
      !chosen || !character.TargetCharacter || characterWithinAttackDistance(character, *chosen);
  m_outOfRange = isInRange ? 0 : m_outOfRange + dt;
  return m_outOfRange >= patience;
}

Fighter HeroTargetingAiBehaviour::candidate() const {
  const auto seen = getClosestHighestAgroEnemyCharacter(*Character, true);
  // If the monster sees only a boss's clone, another monster of the squad probably hides the boss itself.
  return seen && !seen->IsBossClone ? seen : getClosestHighestAgroEnemyCharacter(*Character, false);
}

void HeroTargetingAiBehaviour::update(float dt) {
  const Fighter found = candidate(), old = Character->TargetCharacter;
  const bool givesUpOld = m_patience.shouldGiveUp(*Character, old, dt) && found &&
                          characterWithinAttackDistance(*Character, *found);
  if (found && old && (old == found || (!givesUpOld && isOldTargetAsGood(*Character, *old, *found)))) return;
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

void MonsterTargetingAiBehaviour::update(float dt) {
  CmdSetCharacterTarget(*Character,
                        Character->IsBoss ? chooseTargetAsBoss(dt) : getClosestEnemyCharacter(*Character));
}

Fighter MonsterTargetingAiBehaviour::chooseTargetAsBoss(float dt) {
  const Fighter leader = activeMonster();
  const bool canFight = leader && !leader->IsDead;
  // A charged skill should hit the leader: the player looks at it, and learns to interrupt such skills.
  const bool charges = canFight && GameLogic::Binder::SkillBreakSystem->canBeInterrupted(*Character);
  // A leader that the boss has pushed away comes back at once. If the boss turned to a monster behind it
  // meanwhile, the player would see its back.
  const bool comesBack =
      canFight && leader == Character->TargetCharacter && !characterWithinAttackDistance(*Character, *leader);
  const Fighter chosen = charges || comesBack ? leader : getBossTargetEnemyCharacter(*Character, false);
  if (!m_patience.shouldGiveUp(*Character, chosen, dt) || charges) return chosen;
  const Fighter nearest = getClosestEnemyCharacter(*Character);
  return nearest && characterWithinAttackDistance(*Character, *nearest) ? nearest : chosen;
}
}  // namespace AiView
