#include "fight/combat/super_frenzy_system.h"

#include <algorithm>

#include "core/numbers/lang_util.h"
#include "data/balance/config_meta.h"
#include "data/config/gameplay.h"
#include "data/config/skills.h"
#include "data/enums/skill_type.h"
#include "fight/buffs/frenzy_buffs.h"
#include "fight/combat/damage.h"
#include "fight/commands/gameplay.h"
#include "fight/commands/skills.h"
#include "fight/commands/super_frenzy.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/events/combat_events.h"
#include "fight/events/skill_events.h"
#include "player/binder.h"
#include "player/events/gameplay_events.h"
#include "player/items/item_instance.h"
#include "player/profile/player.h"

namespace GameLogic {
using data::BaseStatProperty;

bool isSuperFrenzyActive() { return Binder::SuperFrenzySystem->Active; }

namespace {
constexpr int killsToTheEnd = App::ConfigGameplay::SUPER_FRENZY_RETIREMENT_BOOST_MOB_COUNT *
                              (App::ConfigGameplay::SUPER_FRENZY_RETIREMENT_BOOST_MOB_SIZE +
                               (App::ConfigGameplay::SUPER_FRENZY_WILD_BOSS_WITH_MOB_ENABLED ? 1 : 0));

constexpr FrenzyBuff superFrenzyBuffs[] = {
    {BaseStatProperty::AttacksPerSecond, App::ConfigMeta::SUPER_FRENZY_BUFF_ATK_SPEED_MODIFIER, true},
    {BaseStatProperty::DamagePerHit, App::ConfigMeta::SUPER_FRENZY_BUFF_DAMAGE_PER_HIT_MODIFIER, false},
    {BaseStatProperty::SkillDamage, App::ConfigMeta::SUPER_FRENZY_BUFF_SKILL_DAMAGE_MODIFIER, false}};
}  // namespace

void SuperFrenzySystem::enabled() {
  on(gameplayEvents().GameplayStateChanged, &SuperFrenzySystem::resetWhenSuperFrenzyStarts);
  on(combatEvents().CharacterKilled, &SuperFrenzySystem::onKilled);
  on(combatEvents().CharacterHordeSpawned, &SuperFrenzySystem::equipSquadWithDueItems);
  on(skillEvents().CharacterSkillActivated, &SuperFrenzySystem::replaceUsedSkill);
  on(gameplayEvents().PreApplicationQuitPlayerSave, &SuperFrenzySystem::equipAllItems);
}

void SuperFrenzySystem::resetWhenSuperFrenzyStarts(GameplayState, GameplayState to) {
  if (to != GameplayState::SUPER_FRENZY_START) return;
  m_progress = 0;
  m_equippedCount = 0;
  const auto monster = activeMonster();
  m_activeSkillTypesAtStart = monster ? monster->ActiveSkillTypes : std::vector<data::SkillType>();
}

// Keeps the buffs of the super frenzy active. They get weaker slowly at first, and quickly near its end.
void SuperFrenzySystem::fixedStep() {
  if (Active && isFighting())
    grantBuffsForOneSecond(superFrenzyBuffs, 1 - m_progress * m_progress * m_progress);
}

void SuperFrenzySystem::onKilled(const Kill& kill) {
  if (!Active || !kill.killer || !kill.killer->IsPlayerCharacter) return;
  Player& player = GameLogic::player();
  m_progress = std::min(1.f, m_progress + 1.f / killsToTheEnd);
  player.progress.LastBossEncounterFailed = false;
  player.progress.MinionsKilledSinceLastRoomCompletion = 0;
  if (const auto monster = player.squad.ActiveCharacter()) CmdGainHp(*monster, monster->MaxLife(), true);
  if (m_progress > 1 - 0.5f / killsToTheEnd) finish();
}

// Replaces a used skill with a random other one for the same button. Not in use yet: the game sets no
// `skillType`.
void SuperFrenzySystem::replaceUsedSkill(const SkillExecutionStats& use) {
  if (!Active || use.skillType == data::SkillType::NONE || !use.character->IsPrimaryPlayerCharacter()) return;
  auto others =
      getUnlockedSkillInstances(*use.character, App::ConfigSkills::SHARED_DATA(use.skillType).Group);
  std::erase_if(others, [&](auto* skill) { return skill->SkillType == use.skillType; });
  if (!others.empty())
    CmdAssignActiveSkill(*use.character, LangUtil::GetRandomValueFromList(others)->SkillType);
}

// Equips those UnlockedItemInstances whose time has come: the squad gets them one by one, spread evenly over
// the super frenzy.
void SuperFrenzySystem::equipSquadWithDueItems(const Spawnpoint&, bool isBoss) {
  if (Active && !isBoss && isFighting())
    equipFirstItems(size_t(m_progress * float(UnlockedItemInstances.size() + 1)));
}
// Equips all remaining items of the super frenzy at once. Called when the app may end: after a restart the
// super frenzy does not go on, so it could not equip them later.
void SuperFrenzySystem::equipAllItems() {
  if (Active) equipFirstItems(UnlockedItemInstances.size());
}

void SuperFrenzySystem::equipFirstItems(size_t items) {
  for (; m_equippedCount < std::min(items, UnlockedItemInstances.size()); ++m_equippedCount) {
    const auto& item = UnlockedItemInstances[m_equippedCount];
    if (item) player().squad.Items.at(size_t(item->Item.Type) - size_t(data::ItemType::Weapon)) = item;
  }
}

void SuperFrenzySystem::finish() {
  if (const auto monster = activeMonster()) {
    for (const auto type : m_activeSkillTypesAtStart) CmdAssignActiveSkill(*monster, type);
  }
  skillEvents().SkillCooldownsReset();
  endBuffs(superFrenzyBuffs);
  equipFirstItems(UnlockedItemInstances.size());
  CmdEndSuperFrenzy();
}
}  // namespace GameLogic
