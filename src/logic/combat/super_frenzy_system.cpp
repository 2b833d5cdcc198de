#include "logic/combat/super_frenzy_system.h"

#include <algorithm>

#include "data/balance/config_meta.h"
#include "data/config/gameplay.h"
#include "logic/binder.h"
#include "logic/combat/buff_system.h"
#include "logic/commands/damage.h"
#include "logic/commands/gameplay.h"
#include "logic/dungeon/active_dungeon.h"
#include "logic/events/combat_events.h"
#include "logic/events/gameplay_events.h"
#include "logic/player/player.h"

namespace GameLogic {
using data::BaseStatProperty;

bool superFrenzyRuns() { return Binder::SuperFrenzySystem && Binder::SuperFrenzySystem->Active; }

namespace {
constexpr int killsToTheEnd = App::ConfigGameplay::SUPER_FRENZY_RETIREMENT_BOOST_MOB_COUNT *
                              (App::ConfigGameplay::SUPER_FRENZY_RETIREMENT_BOOST_MOB_SIZE +
                               (App::ConfigGameplay::SUPER_FRENZY_WILD_BOSS_WITH_MOB_ENABLED ? 1 : 0));

struct Boost {
  BaseStatProperty stat;
  float modifier;
  bool forPet;
};
constexpr Boost boosts[] = {
    {BaseStatProperty::AttacksPerSecond, App::ConfigMeta::SUPER_FRENZY_BUFF_ATK_SPEED_MODIFIER, true},
    {BaseStatProperty::DamagePerHit, App::ConfigMeta::SUPER_FRENZY_BUFF_DAMAGE_PER_HIT_MODIFIER, false},
    {BaseStatProperty::SkillDamage, App::ConfigMeta::SUPER_FRENZY_BUFF_SKILL_DAMAGE_MODIFIER, false}};
}  // namespace

void SuperFrenzySystem::enabled() {
  on(gameplayEvents().GameplayStateChanged, &SuperFrenzySystem::onStateChanged);
  on(combatEvents().CharacterKilled, &SuperFrenzySystem::onKilled);
}

void SuperFrenzySystem::onStateChanged(GameplayState, GameplayState to) {
  if (to == GameplayState::SUPER_FRENZY_START) m_progress = 0;
}

// Strong to the end, and then quickly weaker.
void SuperFrenzySystem::fixedStep() {
  if (!Active || !isFighting()) return;
  const Squad& squad = Binder::GameState.Player->squad;
  const float left = 1 - m_progress * m_progress * m_progress;
  for (auto& boost : boosts) {
    const BuffEffect effect{
        .Source = &boost, .BaseStat1 = boost.stat, .Modifier = boost.modifier * left, .DurationSeconds = 1};
    if (const auto hero = squad.ActiveCharacter()) Binder::BuffSystem->startOrRefreshBuff(*hero, effect);
    if (boost.forPet && squad.ActivePet) Binder::BuffSystem->startOrRefreshBuff(*squad.ActivePet, effect);
  }
}

void SuperFrenzySystem::onKilled(const Kill& kill) {
  if (!Active || !kill.killer || !kill.killer->IsPlayerCharacter) return;
  Player& player = *Binder::GameState.Player;
  m_progress = std::min(1.f, m_progress + 1.f / killsToTheEnd);
  player.progress.LastBossEncounterFailed = false;
  player.progress.MinionsKilledSinceLastRoomCompletion = 0;
  if (const auto hero = player.squad.ActiveCharacter()) CmdGainHp(*hero, hero->MaxLife(), true);
  if (m_progress > 1 - 0.5f / killsToTheEnd) finish();
}

void SuperFrenzySystem::finish() {
  const Squad& squad = Binder::GameState.Player->squad;
  for (auto& boost : boosts) {
    for (auto& character : {squad.ActiveCharacter(), squad.ActivePet}) {
      const auto buff = character ? getBuffFromSource(*character, &boost) : nullptr;
      if (buff) Binder::BuffSystem->endBuff(*buff);
    }
  }
  Active = false;
  StartFloor = TargetFloor = 0;
  CmdChangeGameplayState(GameplayState::SUPER_FRENZY_END);
}
}  // namespace GameLogic
