#include "ai/targeting.h"

#include <cmath>

#include "logic/characters/physics_body.h"
#include "logic/commands/character_control.h"
#include "logic/dungeon/queries.h"

namespace AiView {
using namespace GameLogic;

namespace {
constexpr float stubbornness = 2;  // so much nearer must another one be

bool isAsGood(const CharacterInstance& character, const CharacterInstance& old,
              const CharacterInstance& other) {
  if (old.IsPlayerCharacter || old.IsDead) return false;
  return std::abs(DistBetween(character, old) - DistBetween(character, other)) <= stubbornness;
}
}  // namespace

Fighter HeroTargetingAiBehaviour::candidate() const {
  const auto seen = getClosestHighestAgroEnemyCharacter(*Character, true);
  return seen ? seen : getClosestHighestAgroEnemyCharacter(*Character, false);
}

void HeroTargetingAiBehaviour::update(float) {
  const Fighter found = candidate(), old = Character->TargetCharacter;
  if (found && old && (old == found || isAsGood(*Character, *old, *found))) return;
  CmdSetCharacterTarget(*Character, found);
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
