#include "fight/combat/frenzy_system.h"

#include "data/balance/config_meta.h"
#include "fight/buffs/frenzy_buffs.h"
#include "fight/combat/blink_system.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/events/combat_events.h"
#include "player/binder.h"
#include "player/events/gameplay_events.h"
#include "player/events/player_events.h"
#include "player/profile/player.h"

namespace GameLogic {
using namespace App::ConfigMeta;
using data::BaseStatProperty;

namespace {
constexpr FrenzyBuff buffs[] = {
    {BaseStatProperty::AttacksPerSecond, FRENZY_HERO_BUFF_ATK_SPEED_MODIFIER, true},
    {BaseStatProperty::DamagePerHit, FRENZY_HERO_BUFF_DPH_MODIFIER, false},
    {BaseStatProperty::Life, FRENZY_HERO_BUFF_LIFE_MODIFIER, false},
    {BaseStatProperty::SkillDamage, FRENZY_HERO_BUFF_SKILLDMG_MODIFIER, false}};
}  // namespace

void FrenzySystem::enabled() {
  on(combatEvents().CharacterKilled, &FrenzySystem::endIfLeaderDied);
  on(combatEvents().CharacterMeleeAttackEnded, &FrenzySystem::prolongAfterKill);
  on(playerEvents().MultikillBonusGranted, &FrenzySystem::onMultikill);
  on(playerEvents().PlayerPrestiged, &FrenzySystem::onPrestiged);
}

float FrenzySystem::getDuration() { return FRENZY_TIMER_MAX_SECONDS; }
float FrenzySystem::getDurationBonusPerKill() { return FRENZY_TIMER_ADD_SECONDS_PER_MINION_KILL; }
float FrenzySystem::getDurationBonusPerMultikill() { return FRENZY_TIMER_ADD_SECONDS_PER_MULTIKILL; }

void FrenzySystem::activateFrenzy() {
  if (isFrenzyActive()) return;
  m_timer.set(getDuration());
  grantBuffsForOneSecond(buffs, 1);
  gameplayEvents().FrenzyActivated();
}

void FrenzySystem::deactivateFrenzy(FrenzyEndReason reason) {
  if (!isFrenzyActive()) return;
  m_timer.end();
  finish(reason);
}
void FrenzySystem::finish(FrenzyEndReason reason) {
  endBuffs(buffs);
  gameplayEvents().FrenzyDeactivated(reason);
}

float FrenzySystem::getNormalizedFrenzyGauge() const {
  return isFrenzyActive() ? 1 - m_timer.normalizedProgress() : 0;
}

void FrenzySystem::fixedStep() {
  if (!isFrenzyActive() || !isFighting()) return;
  grantBuffsForOneSecond(buffs, 1);
  const auto monster = activeMonster();
  if (monster && monster->TargetCharacter && canBlink(*monster, monster->TargetCharacter->position())) {
    Binder::BlinkSystem->blinkCharacter(*monster, monster->TargetCharacter->position());
  }
  if (m_timer.tick(float(clock().delta))) finish(FrenzyEndReason::Success);
}

void FrenzySystem::endIfLeaderDied(const Kill& kill) {
  if (kill.target->IsPrimaryPlayerCharacter()) deactivateFrenzy(FrenzyEndReason::Death);
}

void FrenzySystem::prolongAfterKill(const MeleeAttack& attack) {
  const auto target = attack.target;
  if (target && target->IsDead && !target->IsBoss && !target->IsPlayerCharacter) {
    prolong(getDurationBonusPerKill());
  }
}
void FrenzySystem::onMultikill(int, double) { prolong(getDurationBonusPerMultikill()); }

void FrenzySystem::prolong(float seconds) {
  if (isFrenzyActive()) m_timer.addAndClamp(seconds);
}
}  // namespace GameLogic
