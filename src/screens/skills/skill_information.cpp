#include "screens/skills/skill_information.h"

#include "data/localisation/localisation_utility.h"
#include "data/skills/skill_tables.h"
#include "data/skills/skill_texts.h"
#include "engine/content/call.h"
#include "engine/screens/rect.h"
#include "player/characters/monster_instance_data.h"
#include "player/monsters/skill_trees.h"
#include "player/tables/database.h"
#include "ui/widgets/monster_visuals.h"

namespace PlayerView {
DEFINE_COMPONENT(SkillVisualInformationDisplay)
SPENDING_CALLS(SkillVisualInformationDisplay, _OnClick)

using data::L, data::SkillData, data::SkillTreeNodeData;

SkillNodeOffer canLearnOrWhyNot(SkillVisualNodeState state, bool isPreviousFull, int skillPoints) {
  using enum SkillNodeOffer::Hint;
  const bool canPay = skillPoints >= SkillVisualInformationDisplay::price;
  const auto hint = canPay ? None : NoPoints;
  switch (state) {
    using enum SkillVisualNodeState;
    case UnlockedFull: return {AllLearned};
    case UnlockedLevelZero:
    case UnlockedNotFull: return {hint, false, canPay};
    case AreaUnlockedNodeLocked:
      if (!isPreviousFull) return {PreviousFirst, true};
      return {hint, true, canPay};
    case NextAreaLocked: return {LaterTier, true};
    default: return {};
  }
}

void SkillVisualInformationDisplay::showHint(SkillNodeOffer::Hint hint) {
  using enum SkillNodeOffer::Hint;
  m_maxUpgradePrompt->setActive(hint == AllLearned);
  m_notEnoughSkillPointsPrompt->setActive(hint == NoPoints);
  m_upgradePreviousSkillPrompt->setActive(hint == PreviousFirst);
  m_availableAtRequiredTierPrompt->setActive(hint == LaterTier);
}

namespace {
// Returns the skill as changed by all learned nodes except `node`: the description of `node` depends on them.
SkillData skillWithoutNode(const GameLogic::MonsterInstanceData& monster, size_t number, size_t node) {
  const SkillData& skill = monster.MonsterSkills.m_skills[number];
  const auto& learned = monster.SkillTreeProgress[number].Nodes;
  SkillData all = skill;
  for (size_t i = 0; i < skill.m_skillTree.size(); ++i) {
    const int level = learned[i].UnlockedLevelIndex;
    if (i == node || level < 1) continue;
    for (auto& change : skill.m_skillTree[i].m_levels[size_t(level) - 1].m_changes) applyChange(change, all);
  }
  return all;
}

std::string descriptionOf(const GameLogic::MonsterInstanceData& monster, size_t number, size_t node) {
  const SkillTreeNodeData& definition = monster.MonsterSkills.m_skills[number].m_skillTree[node];
  return data::describeSkill(definition, skillWithoutNode(monster, number, node), definition,
                             monster.SkillTreeProgress[number].Nodes[node].UnlockedLevelIndex,
                             GameLogic::database<data::SkillEffectDatabase>());
}
}  // namespace

void SkillVisualInformationDisplay::InitialiseSkill(const GameLogic::MonsterInstanceData& monster,
                                                    size_t number) {
  const SkillData& skill = monster.MonsterSkills.m_skills[number];
  const auto& learned = monster.SkillTreeProgress[number].Nodes;
  const bool hasTree = !skill.m_skillTree.empty();
  m_node = {};
  m_name->text = L(skill.m_translateStringIdName);
  m_description->text = data::describeSkill(
      skill, skill, hasTree ? skill.m_skillTree[0] : SkillTreeNodeData(),
      hasTree ? learned[0].UnlockedLevelIndex : 0, GameLogic::database<data::SkillEffectDatabase>());
  m_iconImage->object().setActive(false);
  m_button->object().setActive(false);
  // Without a button below it, the text stands in the middle of the panel.
  m_iconImage->object().parent()->rect->aside = {0, -120};
  showHint(SkillNodeOffer::Hint::None);
}

void SkillVisualInformationDisplay::InitialiseNode(Ref<GameLogic::MonsterInstanceData> monster,
                                                   Ref<SkillVisualTreeDataNode> node) {
  m_monster = monster;
  // The button now buys another node: ignore a tap that comes before the player can see that.
  if (m_node != node) m_button->markActionChanged();
  m_node = node;
  const SkillTreeNodeData& definition = node->definition();
  m_name->text = L(definition.m_translateStringIdName);
  m_description->text = descriptionOf(*monster, node->skill(), node->number());
  m_iconImage->object().setActive(true);
  m_iconImage->object().parent()->rect->aside = {};
  m_iconImage->sprite = definition.m_perkIconResource;

  const auto offer = node->offer();
  showHint(offer.hint);
  m_notEnoughSkillPointsText->text =
      L("SKILL_TREE_NO_POINTS", MonsterVisualUtils::GetMonsterNameFromID(monster->Id()));
  m_availableAtRequiredTierText->text = L("SKILL_TREE_EVO_REQUIRED", int(node->number()) + 1);
  m_button->object().setActive(offer.hint != SkillNodeOffer::Hint::AllLearned);
  m_button->setLabel(L(offer.unlocks ? "UI_PROMPT_UNLOCK_SKILL_NODE" : "UI_PROMPT_SKILL_UPGRADE", price),
                     // `true`: only the label has changed, not what the button does. With `false`, the button
                     // would ignore taps for a moment.
                     true);
  m_button->SetState(offer.unlocks ? SuperButton::ButtonState::CTA : SuperButton::ButtonState::Standard);
  m_button->interactable = offer.isOpen;
}

void SkillVisualInformationDisplay::_OnClick() {
  if (m_node) GameLogic::CmdUpgradeSkillNode(m_monster->Id(), m_node->skill(), m_node->number());
}
}  // namespace PlayerView
