#include "fight/combat/blink_system.h"

#include "data/config/gameplay.h"
#include "data/enums/perk_type.h"
#include "engine/system/random.h"
#include "fight/characters/perks.h"
#include "fight/characters/physics_body.h"
#include "fight/commands/character_control.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/queries.h"
#include "fight/events/combat_events.h"
#include "player/binder.h"
#include "player/events/gameplay_events.h"
#include "player/profile/player.h"

namespace GameLogic {
using data::PerkType;

namespace {
bool isAtBlinkDistance(const CharacterInstance& character, Vector3 target) {
  return PhysicsUtil::DistBetween(character, target) >= App::ConfigGameplay::BLINK_DISTANCE_THRESHOLD;
}
}  // namespace

bool canBlink(const CharacterInstance& character, Vector3 target) {
  return !character.ExternallyControlled.on() && !character.isAttacking() &&
         isAtBlinkDistance(character, target);
}

void BlinkSystem::blinkCharacter(CharacterInstance& character, Vector3 target, double waitBefore) {
  m_queue.clear();
  character.PhysicsBody->start(character.BlinkRoutine, CmdBlinkCharacter(character, target, waitBefore));
}

void BlinkSystem::enabled() {
  on(combatEvents().CharacterHordeSpawned, &BlinkSystem::tryBlinkToHorde);
  on(gameplayEvents().GameplayStarted, &BlinkSystem::onStarted);
}

// With the perk BlinkTravel, the monster sometimes teleports to a new group of defenders far away.
void BlinkSystem::tryBlinkToHorde(const Spawnpoint& point, bool) {
  const auto monster = activeMonster();
  if (!monster || !isAtBlinkDistance(*monster, point.WorldPt) ||
      getPerkInstanceCount(*monster, PerkType::BlinkTravel) == 0) {
    return;
  }
  if (getGenericModifierForPerkType(*monster, PerkType::BlinkTravel) >= gameRandom().fraction()) {
    blinkCharacterQueued(point.WorldPt);
  }
}

void BlinkSystem::fixedStep() {
  if (m_queue.empty() || !isFighting()) return;
  const auto monster = activeMonster();
  if (monster && !monster->IsDead && canBlink(*monster, m_queue.front()))
    blinkCharacter(*monster, m_queue.front());
}
}  // namespace GameLogic
