#include "fight/combat/health_system.h"

#include <algorithm>

#include "data/config/app.h"
#include "data/config/gameplay.h"
#include "fight/characters/enemy_instance_data.h"
#include "fight/characters/physics_body.h"
#include "fight/combat/damage.h"
#include "fight/combat/death.h"
#include "fight/commands/gameplay.h"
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
  on(combatEvents().CharacterDealtDamage, &HealthSystem::noteFirstBlow);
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

// While the monster's next enemy is far away, the whole squad recovers, and dead members are revived.
void HealthSystem::recoverWhileEnemyIsFar() {
  const auto monster = activeMonster();
  if (!isFighting() || !monster || monster->IsDead || !monster->TargetCharacter) return;
  if (DistBetween(*monster, *monster->TargetCharacter) <= PASSIVE_HP_REGEN_PROXIMITY_THRESHOLD) return;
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
    // Do not restart a recovery that is running. This function is called many times a second, so the healing
    // would be delayed for ever.
    if (recovery.character.get() != &squadMember || !recovery.paused) continue;
    recovery.paused = false;
    recovery.nextTick = clock().fixedTime + PASSIVE_HP_REGEN_TICK_INTERVAL;
  }
}

double HealthSystem::damageFactor() const {
  constexpr double growsFrom = 35, growthPerSecond = 0.5;
  return 1 + std::max(0., m_bossFightSeconds - growsFrom) * growthPerSecond;
}

void HealthSystem::noteFirstBlow(const DealtDamage& blow) {
  if (blow.target->IsBoss && !m_firstBlow) m_firstBlow = m_bossFightSeconds;
}

double HealthSystem::secondsSinceFirstBlow() const {
  return m_bossFightSeconds - m_firstBlow.value_or(m_bossFightSeconds);
}

double HealthSystem::leastHealthAfterNextHit(const CharacterInstance& character, bool isSkill) {
  const auto* enemy = character.EnemyInstanceData.get();
  if (!character.IsBoss || !enemy || !activeRoom()->MainBossSummoned) return 0;
  const double fought = secondsSinceFirstBlow();
  if (fought >= enemy->BossShortestFight) return 0;
  // A boss that the player knows loses its last half at one blow, if that is strong enough.
  const int most = enemy->WasBeaten ? 1 : 2;
  const int thirds = int(3 * fought / enemy->BossShortestFight);
  m_brokenQuarters = std::max(m_brokenQuarters, std::min(thirds + isSkill, most));
  return character.MaxLife() * (3 - m_brokenQuarters) / 4;
}

void HealthSystem::fixedStep() {
  const auto run = activeRun();
  const bool bossIsHere = run && run->ActiveRoom && run->ActiveRoom->MainBossSummoned;
  const double fought = isFighting() ? clock().delta : 0;
  m_bossFightSeconds = bossIsHere ? m_bossFightSeconds + fought : 0;
  if (!bossIsHere) {
    m_firstBlow.reset();
    m_brokenQuarters = 0;
  }
  if (!run || !run->ActiveRoom || run->ActiveRoom->MainBossSummoned || isFightHeld() ||
      App::ConfigApp::CHEAT_DISABLE_HP_REGEN)
    return;
  recoverWhileEnemyIsFar();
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
