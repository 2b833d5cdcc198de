#include "fight/combat/health_system.h"

#include <algorithm>

#include "data/config/app.h"
#include "data/config/gameplay.h"
#include "fight/characters/physics_body.h"
#include "fight/combat/damage.h"
#include "fight/combat/death.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/events/combat_events.h"
#include "player/binder.h"
#include "player/events/gameplay_events.h"
#include "player/profile/player.h"

namespace GameLogic {
using namespace App::ConfigGameplay;

void HealthSystem::enabled() {
  on(gameplayEvents().GameplayStarted, &HealthSystem::prepareRecovery);
  on(gameplayEvents().GameplayEnded, &HealthSystem::endRecovery);
  on(combatEvents().PlayerActiveCharacterSwitched, &HealthSystem::includeInRecovery);
  on(combatEvents().CharacterDealtDamage, &HealthSystem::pauseRecoveryWhenHit);
  on(combatEvents().CharacterTargetUpdated, &HealthSystem::recoverIfEnemyIsFar);
}

void HealthSystem::prepareRecovery(Ref<ActiveDungeon>) {
  m_squad.clear();
  for (auto& character : player().squad.CharacterInstances) m_squad.push_back({character});
}
void HealthSystem::endRecovery(Ref<ActiveDungeon>) { m_squad.clear(); }

void HealthSystem::includeInRecovery(Fighter character) {
  if (!std::ranges::count(m_squad, character, &Recovery::character)) m_squad.push_back({character});
}

void HealthSystem::pauseRecoveryWhenHit(const DealtDamage& blow) {
  if (!blow.target->IsPrimaryPlayerCharacter()) return;
  const auto hit = std::ranges::find(m_squad, blow.target, &Recovery::character);
  if (hit != m_squad.end()) hit->paused = true;
}

// If the monster's next enemy is far away, the whole squad recovers, and dead members are revived.
void HealthSystem::recoverIfEnemyIsFar(Fighter monster, Fighter) {
  if (!monster->IsPrimaryPlayerCharacter() || !monster->TargetCharacter) return;
  if (PhysicsUtil::DistBetween(*monster, *monster->TargetCharacter) <= PASSIVE_HP_REGEN_PROXIMITY_THRESHOLD)
    return;
  const auto squad = player().squad.CharacterInstances;
  for (auto& member : squad) {
    if (!member) continue;
    if (member->IsDead) CmdReviveCharacter(*member, 1);
    HealCharacter(*member);
  }
}

void HealthSystem::HealCharacter(const CharacterInstance& squadMember) {
  if (squadMember.CurrentHp >= squadMember.MaxLife()) return;
  for (auto& recovery : m_squad) {
    if (recovery.character.get() != &squadMember) continue;
    recovery.paused = false;
    recovery.nextTick = clock().fixedTime + PASSIVE_HP_REGEN_TICK_INTERVAL;
  }
}

void HealthSystem::fixedStep() {
  const auto room = activeRoom();
  if (!room || room->MainBossSummoned || App::ConfigApp::CHEAT_DISABLE_HP_REGEN) return;
  for (auto& [character, nextTick, paused] : m_squad) {
    if (paused || !character || character->IsDead || clock().fixedTime < nextTick) continue;
    const double all = character->MaxLife();
    if (character->CurrentHp >= all) continue;
    // Count from the time at which this healing was due. Otherwise, each interval would be a little too long.
    nextTick = std::max(nextTick, clock().fixedTime - clock().delta) + PASSIVE_HP_REGEN_TICK_INTERVAL;
    CmdGainHp(*character, all * PASSIVE_HP_REGEN_PCT_PER_TICK, true);
  }
}
}  // namespace GameLogic
