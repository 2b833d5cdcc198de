#include "fight/squad/squad_perk_system.h"

#include <algorithm>
#include <utility>

#include "data/economy/costs.h"
#include "data/economy/squad.h"
#include "data/enums/resource_type.h"
#include "data/skills/skill_tables.h"
#include "fight/skills/skill_system.h"
#include "player/events/gameplay_events.h"
#include "player/profile/player.h"
#include "player/tables/database.h"

namespace GameLogic {
using data::SquadUpgradeStatType;

namespace {
constexpr int highestLevel = 5;

const data::SquadStatUpgradeData* upgradeOf(std::string_view perkId) {
  return tableRow<data::SquadStatUpgradeDatabase>(perkId);
}

// Returns the skill tree of a perk at this level. It is empty at level 1: the perk's only node unlocks at
// level 2.
SkillTree treeAt(const data::SkillData& skill, int level) {
  SkillTree tree{.Identifier = skill.m_id};
  if (level > 1) tree.Nodes.push_back({.Unlocked = true, .UnlockedLevelIndex = level - 1});
  return tree;
}

template <class List>
auto findById(List& list, std::string_view id) {
  return std::ranges::find_if(list, [&](auto& one) { return one.id == id; });
}

// Ends the status effects that this squad perk or hunt rule has caused.
void endStatusEffectsFrom(std::string_view sourceId) {
  Binder::NewSkillSystem->StatusEffectProcessor.deactivateStatusEffectsFrom(sourceId);
}
template <class List>
void removeAndEndEffects(List& list, std::string_view id) {
  endStatusEffectsFrom(id);
  std::erase_if(list, [&](auto& one) { return one.id == id; });
}
template <class List>
void removeAllAndEndEffects(List& list) {
  for (auto& one : std::exchange(list, {})) endStatusEffectsFrom(one.id);
}
}  // namespace

void SquadPerkSystem::enabled() {
  on(gameplayEvents().GameStateInitialized, &SquadPerkSystem::onGameStateInitialized);
}
void SquadPerkSystem::onGameStateInitialized() {
  removeAllAndEndEffects(m_perks);
  for (auto& perk : player().squad.Perks) startPerk(perk, false);
}
void SquadPerkSystem::update() { m_skillProcessor.Update(float(clock().delta)); }

// ---- Perks and event rules that are active

SquadPerk* SquadPerkSystem::find(std::string_view perkId) const {
  auto& perks = player().squad.Perks;
  const auto found = std::ranges::find_if(perks, [&](auto& perk) { return perk.Id == perkId; });
  return found == perks.end() ? nullptr : &*found;
}
int SquadPerkSystem::GetPerkLevel(std::string_view perkId) const {
  const auto* perk = find(perkId);
  return perk ? perk->Level : 0;
}
int SquadPerkSystem::getEventRuleEffectLevel(std::string_view effectId) const {
  const auto found = findById(m_eventRuleEffects, effectId);
  return found == m_eventRuleEffects.end() ? 0 : found->level;
}

// ---- Perks that the squad can get or improve

int SquadPerkSystem::GetUnlockLevel(std::string_view perkId) const {
  const auto* row = upgradeOf(perkId);
  return row ? row->m_unlockLevelStory : 0;
}
int SquadPerkSystem::GetCost(std::string_view perkId, int level) const {
  const auto* row = upgradeOf(perkId);
  const auto* cost = row ? tableRow<data::CostDatabase>(row->costId(level)) : nullptr;
  return cost ? cost->m_currencySquadPerks : UNKONWN_COST;
}
int SquadPerkSystem::GetCostForPerk(std::string_view perkId) const {
  return GetCost(perkId, GetPerkLevel(perkId) + 1);
}

// Whether the squad stat has the level that the perk needs.
bool SquadPerkSystem::HasEnoughLevelToUnlock(std::string_view perkId,
                                             SquadUpgradeStatType requiredStat) const {
  const auto* strength = data::squadStatOf(requiredStat);
  if (!strength) return false;
  // GetStatLevel() counts from 0, but GetUnlockLevel() from 1.
  return player().squad.Stats.GetStatLevel(strength->stat) + 1 >= GetUnlockLevel(perkId);
}
bool SquadPerkSystem::CanUnlock(std::string_view perkId, SquadUpgradeStatType requiredStat) const {
  return HasEnoughLevelToUnlock(perkId, requiredStat) &&
         player().wallet.getResourceAmount(data::ResourceType::Perk) >= GetCostForPerk(perkId);
}
bool SquadPerkSystem::CanUpgradePerk(std::string_view perkId) const {
  const int level = GetPerkLevel(perkId);
  return level > 0 && level < highestLevel && GetCost(perkId, level + 1) != UNKONWN_COST;
}
bool SquadPerkSystem::IsMaxedOut(std::string_view perkId) const {
  return GetPerkLevel(perkId) >= highestLevel || GetCostForPerk(perkId) == UNKONWN_COST;
}

// ---- Adding and removing squad perks, and the rules of a hunt

void SquadPerkSystem::startPerk(const SquadPerk& perk, bool isFromBerserk) {
  const auto* row = tableRow<data::PerkSkillDatabase>(perk.Id);
  if (!row) return;
  auto work = findById(m_perks, perk.Id);
  if (work == m_perks.end()) {
    const auto skill =
        std::make_shared<GameLogic::Skill>(m_skillProcessor, Fighter(), *row, treeAt(*row, perk.Level));
    work = m_perks.insert(m_perks.end(), {perk.Id, perk.Level, skill});
  } else {
    work->skill->TreeProgress = treeAt(*row, perk.Level);
    work->skill->Rebuild();
  }
  work->skill->Origin = isFromBerserk ? StatusEffectOriginEnum::BERSERK : StatusEffectOriginEnum::PERK;
  m_skillProcessor.ActivateSequence(*work->skill);
}

bool SquadPerkSystem::Gain(const std::string& perkId, bool isFromBerserk) {
  if (!tableRow<data::PerkSkillDatabase>(perkId)) return false;
  SquadPerk* perk = find(perkId);
  if (perk && !CanUpgradePerk(perkId)) return false;
  if (perk) ++perk->Level;
  startPerk(perk ? *perk : player().squad.Perks.emplace_back(perkId), isFromBerserk);
  return true;
}

bool SquadPerkSystem::GainEventRuleEffect(const std::string& effectId) {
  const auto* row = tableRow<data::EventRuleEffectDatabase>(effectId);
  if (!row || getEventRuleEffectLevel(effectId) > 0) return false;
  const auto skill = std::make_shared<GameLogic::Skill>(m_skillProcessor, Fighter(), *row, treeAt(*row, 1));
  m_eventRuleEffects.push_back({effectId, 1, skill});
  m_skillProcessor.ActivateSequence(*skill);
  return true;
}

void SquadPerkSystem::RemoveAndLock(std::string_view perkId) {
  removeAndEndEffects(m_perks, perkId);
  std::erase_if(player().squad.Perks, [&](const SquadPerk& perk) { return perk.Id == perkId; });
}
void SquadPerkSystem::RemoveAndLockEventRuleEffect(std::string_view effectId) {
  removeAndEndEffects(m_eventRuleEffects, effectId);
}

void SquadPerkSystem::Clear() {
  removeAllAndEndEffects(m_perks);
  removeAllAndEndEffects(m_eventRuleEffects);
  player().squad.Perks.clear();
}
}  // namespace GameLogic
