#pragma once
#include <vector>

#include "engine/motion/animator.h"
#include "engine/screens/controls.h"
#include "engine/screens/image.h"
#include "engine/screens/mesh_effects.h"
#include "engine/screens/smart_text.h"
#include "ui/widgets/badge.h"
#include "ui/widgets/button_fx.h"

namespace data {
struct SkillTreeNodeData;
}
namespace GameLogic {
class MonsterInstanceData;
struct SkillTreeNode;
}  // namespace GameLogic

namespace PlayerView {
struct SkillNodeOffer;

// State of a node in a skill tree.
ENUM(SkillVisualNodeState,
     UnlockedLevelZero,       // unlocked, but none of its levels is learned
     UnlockedNotFull,         // some of the node's levels are learned, but not all
     UnlockedFull,            // all of its levels are learned
     AreaUnlockedNodeLocked,  // the tier is high enough; can be learned when the previous node is full
     NextAreaLocked,          // the monster must first evolve to its next tier, here called area
     FutureAreaLocked)        // the monster must first evolve by several tiers
// Returns the node's state. `neededTier` is 1 for the first node of the tree, 2 for the second, and so on.
SkillVisualNodeState stateOf(const GameLogic::SkillTreeNode&, const data::SkillTreeNodeData&, int neededTier,
                             int monsterTier);

// The button of one node in a skill tree.
class SkillVisualTreeDataNode : public Button {
 public:
  Ref<SceneObject> m_lockedStateParent, m_lockedNormal, m_lockedSelected, m_unlockedStateParent,
      m_unlockedSelected, m_fullStateParent, m_fullSelected, m_futureLockedIcon, m_lockIconToggle,
      m_skillPointsText;
  Ref<GradientColor> m_unlockedButtonGradient;
  Ref<Image> m_image;
  Ref<SmartText> m_levels;
  Ref<Badge> m_badge;
  Colour m_iconLockedNotSelectedColor = Colour::fromBytes(0xffe6e0ec);
  FIELDS(m_lockedStateParent, m_lockedNormal, m_lockedSelected, m_unlockedStateParent, m_unlockedSelected,
         m_fullStateParent, m_fullSelected, m_futureLockedIcon, m_lockIconToggle, m_skillPointsText,
         m_unlockedButtonGradient, m_image, m_levels, m_badge, m_iconLockedNotSelectedColor, give)

  void Initialise(Ref<GameLogic::MonsterInstanceData>, size_t skill, size_t node);
  void SetSelected(bool);
  void PlayUnlockedFX();  // plays the effect that says: this node can be learned from now on

  const data::SkillTreeNodeData& definition() const;
  const GameLogic::SkillTreeNode& progress() const;
  SkillVisualNodeState State() const { return m_state; }
  SkillNodeOffer offer() const;  // whether the player can learn a level of this node now, or why not
  bool IsMaxedOut() const { return m_state == SkillVisualNodeState::UnlockedFull; }
  size_t skill() const { return m_skill; }
  size_t number() const { return m_node; }

 private:
  void enabled() override;
  bool pressed(const Touch&) override;
  void left(const Touch&) override;
  bool handleClick() override;
  void PlayFXIfUpgraded(Ref<GameLogic::MonsterInstanceData>, const data::SkillTreeNodeData& upgraded);
  void DetermineVisuals();
  void PlayFX(FXType);

  Ref<GameLogic::MonsterInstanceData> m_monster;
  size_t m_skill = 0, m_node = 0;
  SkillVisualNodeState m_state{};
  bool m_selected = false;
  std::string m_badgeID;
  COMPONENT(SkillVisualTreeDataNode)
};

// The nodes of one skill, one below the other.
class SkillTreeContainer : public Component {
 public:
  Ref<SceneObject> m_nodeParents, m_selectedToggle;
  FIELDS(m_nodeParents, m_selectedToggle)

  void Initialise(Ref<GameLogic::MonsterInstanceData>, size_t skill);
  void SetSelected(bool);
  const std::vector<Ref<SkillVisualTreeDataNode>>& Tree() const { return m_tree; }

 private:
  std::vector<Ref<SkillVisualTreeDataNode>> m_tree;
  COMPONENT(SkillTreeContainer)
};
}  // namespace PlayerView
