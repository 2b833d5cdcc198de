#include "logic/combat/super_frenzy_system.h"

#include <algorithm>

#include "core/numbers/choice.h"
#include "data/balance/config_meta.h"
#include "data/config/gameplay.h"
#include "data/config/skills.h"
#include "logic/binder.h"
#include "logic/combat/frenzy_buffs.h"
#include "logic/commands/damage.h"
#include "logic/commands/gameplay.h"
#include "logic/commands/skills.h"
#include "logic/dungeon/active_dungeon.h"
#include "logic/events/combat_events.h"
#include "logic/events/gameplay_events.h"
#include "logic/events/skill_events.h"
#include "logic/player/player.h"

namespace GameLogic {
using data::BaseStatProperty;

bool superFrenzyRuns() { return Binder::SuperFrenzySystem && Binder::SuperFrenzySystem->Active; }

namespace {
constexpr int killsToTheEnd = App::ConfigGameplay::SUPER_FRENZY_RETIREMENT_BOOST_MOB_COUNT *
                              (App::ConfigGameplay::SUPER_FRENZY_RETIREMENT_BOOST_MOB_SIZE +
                               (App::ConfigGameplay::SUPER_FRENZY_WILD_BOSS_WITH_MOB_ENABLED ? 1 : 0));

constexpr FrenzyBuff buffs[] = {
    {BaseStatProperty::AttacksPerSecond, App::ConfigMeta::SUPER_FRENZY_BUFF_ATK_SPEED_MODIFIER, true},
    {BaseStatProperty::DamagePerHit, App::ConfigMeta::SUPER_FRENZY_BUFF_DAMAGE_PER_HIT_MODIFIER, false},
    {BaseStatProperty::SkillDamage, App::ConfigMeta::SUPER_FRENZY_BUFF_SKILL_DAMAGE_MODIFIER, false}};
}  // namespace

void SuperFrenzySystem::enabled() {
  on(gameplayEvents().GameplayStateChanged, &SuperFrenzySystem::onStateChanged);
  on(combatEvents().CharacterKilled, &SuperFrenzySystem::onKilled);
  on(skillEvents().CharacterSkillActivated, &SuperFrenzySystem::onSkillActivated);
}

void SuperFrenzySystem::onStateChanged(GameplayState, GameplayState to) {
  if (to != GameplayState::SUPER_FRENZY_START) return;
  m_progress = 0;
  const auto hero = activeMonster();
  m_activeSkillTypesAtStart = hero ? hero->ActiveSkillTypes : std::vector<data::SkillType>();
}

// Strong to the end, and then quickly weaker.
void SuperFrenzySystem::fixedStep() {
  if (Active && isFighting()) keepUp(buffs, 1 - m_progress * m_progress * m_progress);
}

void SuperFrenzySystem::onKilled(const Kill& kill) {
  if (!Active || !kill.killer || !kill.killer->IsPlayerCharacter) return;
  Player& player = GameLogic::player();
  m_progress = std::min(1.f, m_progress + 1.f / killsToTheEnd);
  player.progress.LastBossEncounterFailed = false;
  player.progress.MinionsKilledSinceLastRoomCompletion = 0;
  if (const auto hero = player.squad.ActiveCharacter()) CmdGainHp(*hero, hero->MaxLife(), true);
  if (m_progress > 1 - 0.5f / killsToTheEnd) finish();
}

// Each use puts another skill of the same group on the button.
void SuperFrenzySystem::onSkillActivated(const SkillUse& use) {
  if (!Active || use.skillType == data::SkillType::NONE || !use.character->IsPrimaryPlayerCharacter()) return;
  auto others =
      getUnlockedSkillInstances(*use.character, App::ConfigSkills::SHARED_DATA(use.skillType).Group);
  std::erase_if(others, [&](auto* skill) { return skill->SkillType == use.skillType; });
  if (!others.empty()) CmdAssignActiveSkill(*use.character, GetRandomValueFromList(others)->SkillType);
}

void SuperFrenzySystem::finish() {
  if (const auto hero = activeMonster()) {
    for (const auto type : m_activeSkillTypesAtStart) CmdAssignActiveSkill(*hero, type);
  }
  skillEvents().SkillCooldownsReset();
  end(buffs);
  Active = false;
  StartFloor = TargetFloor = 0;
  CmdChangeGameplayState(GameplayState::SUPER_FRENZY_END);
}
}  // namespace GameLogic
