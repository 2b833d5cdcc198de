#include "screens/skills/skill_nodes.h"

#include <algorithm>

#include "data/enums/feature_type.h"
#include "data/skills/skill_tables.h"
#include "engine/content/resources.h"
#include "engine/formats/text.h"
#include "player/characters/monster_instance_data.h"
#include "player/events/collection_events.h"
#include "screens/skills/skill_badges.h"
#include "screens/skills/skill_information.h"
#include "screens/skills/skill_tree.h"
#include "ui/widgets/feature_lock.h"
#include "ui/widgets/monster_visuals.h"

namespace PlayerView {
DEFINE_COMPONENT(SkillVisualTreeDataNode)
DEFINE_COMPONENT(SkillTreeContainer)

using enum SkillVisualNodeState;

namespace {
constexpr float later = 0.65f;  // opacity of nodes for which the monster needs several more tiers
constexpr Colour cream{253 / 255.f, 244 / 255.f, 214 / 255.f, 1};
}  // namespace

SkillVisualNodeState stateOf(const GameLogic::SkillTreeNode& progress, const data::SkillTreeNodeData& node,
                             int neededTier, int monsterTier) {
  if (monsterTier < neededTier) return neededTier - monsterTier < 2 ? NextAreaLocked : FutureAreaLocked;
  if (progress.UnlockedLevelIndex >= std::ssize(node.m_levels)) return UnlockedFull;
  if (progress.UnlockedLevelIndex > 0) return UnlockedNotFull;
  return progress.Unlocked ? UnlockedLevelZero : AreaUnlockedNodeLocked;
}

// ---- A node of a skill tree

void SkillVisualTreeDataNode::enabled() {
  on(GameLogic::collectionEvents().MonsterSkillUpgrade, &SkillVisualTreeDataNode::PlayFXIfUpgraded);
}

const data::SkillTreeNodeData& SkillVisualTreeDataNode::definition() const {
  return m_monster->MonsterSkills.m_skills[m_skill].m_skillTree[m_node];
}
const GameLogic::SkillTreeNode& SkillVisualTreeDataNode::progress() const {
  return m_monster->SkillTreeProgress[m_skill].Nodes[m_node];
}

SkillNodeOffer SkillVisualTreeDataNode::offer() const {
  const auto isFull = [this](size_t node) {
    return m_monster->SkillTreeProgress[m_skill].Nodes[node].UnlockedLevelIndex >=
           std::ssize(m_monster->MonsterSkills.m_skills[m_skill].m_skillTree[node].m_levels);
  };
  return canLearnOrWhyNot(m_state, m_node == 0 || isFull(m_node - 1), m_monster->SkillPoints);
}

void SkillVisualTreeDataNode::Initialise(Ref<GameLogic::MonsterInstanceData> monster, size_t skill,
                                         size_t node) {
  m_monster = monster;
  m_skill = skill;
  m_node = node;
  m_badgeID =
      StringUtils::Format(BadgeIDs::MONSTER_SKILL_TREE_BADGE_ID_FORMAT, monster->Id(), int(skill), int(node));
  m_state = stateOf(progress(), definition(), int(node) + 1, monster->EvoTier());
  interactable = m_state != FutureAreaLocked;
  m_levels->text =
      std::to_string(progress().UnlockedLevelIndex) + "/" + std::to_string(definition().m_levels.size());
  showSkillBadge(*m_badge, m_badgeID);
  DetermineVisuals();
}

void SkillVisualTreeDataNode::SetSelected(bool selected) {
  if (m_state == FutureAreaLocked) return;
  m_selected = selected;
  DetermineVisuals();
}

void SkillVisualTreeDataNode::DetermineVisuals() {
  const bool isLocked = m_state >= AreaUnlockedNodeLocked, isFull = m_state == UnlockedFull;
  const bool isSelected = m_selected && m_state != FutureAreaLocked;
  m_lockedStateParent->setActive(isLocked);
  m_lockedNormal->setActive(!isSelected);
  m_lockedSelected->setActive(isSelected);
  // A node that can be unlocked now has the colour of the skill's own button above the tree.
  for (auto& look : {m_lockedNormal, m_lockedSelected})
    look->child("Disc")->findHere<Image>()->colour = Colour::named(offer().isOpen ? "blue" : "slate");
  m_unlockedStateParent->setActive(!isLocked && !isFull);
  m_unlockedSelected->setActive(isSelected);
  m_fullStateParent->setActive(isFull);
  m_fullSelected->setActive(isSelected);
  m_skillPointsText->setActive(!isLocked);
  m_lockIconToggle->setActive(m_state >= NextAreaLocked);
  object().rect->alpha = m_state == FutureAreaLocked ? later : 1;

  const auto family = MonsterVisualUtils::GetCategoryColorsByCategory(m_monster->Category());
  m_unlockedButtonGradient->first = family.Primary;
  m_unlockedButtonGradient->second = family.Secondary;
  const bool isDull = isLocked && !isSelected;
  m_image->object().setActive(m_state != FutureAreaLocked);
  m_futureLockedIcon->setActive(m_state == FutureAreaLocked);
  m_image->sprite = definition().m_perkIconResource;
  m_image->grey = isDull && m_state >= NextAreaLocked ? 0.5f : 0;
  m_image->colour = isDull ? m_iconLockedNotSelectedColor : isFull ? Colour() : cream;
}

bool SkillVisualTreeDataNode::pressed(const Touch& touch) {
  if (interactable) object().findHere<Animator>()->play("ButtonDown");
  return Button::pressed(touch);
}

void SkillVisualTreeDataNode::left(const Touch& touch) {
  Button::left(touch);
  const auto moves = object().findHere<Animator>();
  if (moves->state().name == "ButtonDown") moves->play("ButtonUp");
}

bool SkillVisualTreeDataNode::handleClick() {
  if (!interactable) return Button::handleClick();
  object().findHere<Animator>()->play("ButtonPressed");
  if (const auto& badges = Binder::System<BadgeSystem>) badges->GetBadgeState(m_badgeID).Seen = true;
  showSkillBadge(*m_badge, m_badgeID);
  if (const auto panel = object().findHereOrAbove<SlidingSkillTreePanel>()) panel->OnNodeInspected(this);
  return Button::handleClick();
}

void SkillVisualTreeDataNode::PlayFXIfUpgraded(Ref<GameLogic::MonsterInstanceData> monster,
                                               const data::SkillTreeNodeData& node) {
  if (monster != m_monster || &node != &definition() || progress().UnlockedLevelIndex < 1) return;
  const bool isFull = progress().UnlockedLevelIndex >= std::ssize(node.m_levels);
  PlayFX(isFull ? FXType::Ultimate : FXType::Standard);
}

void SkillVisualTreeDataNode::PlayUnlockedFX() {
  PlayFX(FXType::Unlock);
  object().findHere<Animator>()->play("ButtonReady");
}

void SkillVisualTreeDataNode::PlayFX(FXType type) {
  playFXButton(type, object(), object(),
               MonsterVisualUtils::GetCategoryColorsByCategory(m_monster->Category()).Primary);
}

// ---- A skill tree

void SkillTreeContainer::Initialise(Ref<GameLogic::MonsterInstanceData> monster, size_t skill) {
  const size_t count =
      std::min(monster->MonsterSkills.m_skills[skill].m_skillTree.size(), m_nodeParents->children().size());
  while (m_tree.size() < count) {
    SceneObject* node = resources().instantiate("UI/Growth/Node", *m_nodeParents->children()[m_tree.size()]);
    node->name = "node_tier_" + std::to_string(m_tree.size());
    m_tree.push_back(node->findHere<SkillVisualTreeDataNode>());
  }
  for (size_t node = 0; node < m_tree.size(); ++node) {
    m_tree[node]->object().setActive(node < count);
    if (node < count) m_tree[node]->Initialise(monster, skill, node);
  }
}

void SkillTreeContainer::SetSelected(bool selected) {
  m_selectedToggle->setActive(selected);
  if (selected) return;
  for (auto& node : m_tree) node->SetSelected(false);
}
}  // namespace PlayerView
