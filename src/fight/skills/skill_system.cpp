#include "fight/skills/skill_system.h"

#include "data/skills/skill_tables.h"
#include "fight/characters/character_instance.h"
#include "fight/characters/enemy_instance_data.h"
#include "fight/events/combat_events.h"
#include "fight/events/skill_events.h"
#include "player/characters/character.h"
#include "player/characters/monster_instance_data.h"
#include "player/events/collection_events.h"
#include "player/events/gameplay_events.h"
#include "player/profile/player.h"
#include "player/tables/database.h"

namespace GameLogic::Skills {
void SkillSystem::enabled() {
  on(gameplayEvents().GameplayStateChangeStarted, &SkillSystem::onStateChangeStarted);
  on(skillEvents().SkillCooldownsReset, &SkillSystem::onCooldownsReset);
  on(collectionEvents().MonsterSkillUpgrade, &SkillSystem::onSkillUpgraded);
  on(collectionEvents().MonsterSkillRespec, &SkillSystem::rebuildSkillsOf);
  on(combatEvents().CharacterPreDestroyed, &SkillSystem::endStatusEffectsOn);
}

void SkillSystem::update() {
  m_processor.Update(float(clock().delta));
  StatusEffectProcessor.Update(float(clock().delta));
}

void SkillSystem::onStateChangeStarted(GameplayState, GameplayState to) {
  if (to == GameplayState::BOSS_START || to == GameplayState::START_CEREMONY_STEP1) m_processor.StopAll();
}
void SkillSystem::onCooldownsReset() { m_processor.ResetCooldowns(); }

void SkillSystem::onSkillUpgraded(Ref<MonsterInstanceData> monster, const data::SkillTreeNodeData&) {
  rebuildSkillsOf(monster);
}
void SkillSystem::rebuildSkillsOf(Ref<MonsterInstanceData> monster) {
  for (auto& member : player().squad.CharacterInstances) {
    if (member && member->MonsterInstanceData == monster) m_processor.RebuildSkillOfCharacter(*member);
  }
}

void SkillSystem::endStatusEffectsOn(Fighter character) {
  StatusEffectProcessor.DeactivateAllStatusEffectsTarget(*character);
}
}  // namespace GameLogic::Skills

namespace GameLogic {
namespace {
const data::ICharacterSkillData* skillsOf(const CharacterInstance& character) {
  const Character& kind = *character.Character;
  if (kind.PetData) return tableRow<data::PetSkillDatabase>(kind.Id);
  if (kind.MonsterData) return tableRow<data::MonsterSkillDatabase>(kind.MonsterData->m_id);
  return tableRow<data::EnemySkillDatabase>(kind.Id);
}

// Returns the skill tree of a city boss. The first `tier` nodes of the tree are unlocked, with all their
// levels.
SkillTree treeOfCityBoss(const data::SkillData& skill, int tier) {
  SkillTree tree{.Identifier = skill.m_id};
  for (int n = 0; auto& node : skill.m_skillTree) {
    const bool has = n++ < tier;
    tree.Nodes.push_back({node.m_id, has, has ? int(node.m_levels.size()) : 0});
  }
  return tree;
}
}  // namespace

void giveSkills(CharacterInstance& character) {
  const auto* row = skillsOf(character);
  if (!row) return;
  character.Skills.clear();
  for (size_t i = 0; i < row->m_skills.size(); ++i) {
    const data::SkillData& skill = row->m_skills[i];
    if (skill.m_sequences.empty() || skill.m_sequences.front().m_steps.empty()) continue;
    SkillTree tree;
    if (character.MonsterInstanceData) {
      tree = character.MonsterInstanceData->SkillTreeProgress.at(i);
    } else if (character.IsCityBoss) {
      tree = treeOfCityBoss(skill, character.EvoLevel());
    }
    auto made = std::make_shared<Skill>(Binder::NewSkillSystem->processor(), character, skill, tree);
    const auto* enemy = character.EnemyInstanceData.get();
    if (character.IsCityBoss && i < enemy->BossSkillCooldownOverride.size())
      made->OverrideCooldown(enemy->BossSkillCooldownOverride[i]);
    character.Skills.push_back(std::move(made));
  }
}
}  // namespace GameLogic
