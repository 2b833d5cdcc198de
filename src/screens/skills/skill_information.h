#pragma once
#include "screens/skills/skill_nodes.h"
#include "ui/widgets/super_button.h"

namespace PlayerView {
// Whether a node of a skill tree can be learned, or why not.
struct SkillNodeOffer {
  ENUM_MEMBER(Hint, None, AllLearned, NoPoints, PreviousFirst, LaterTier)
  Hint hint{};
  bool unlocks = false;  // true: the button unlocks the node; false: it improves an unlocked node
  bool isOpen = false;   // whether the player can tap the button to learn this node
};
SkillNodeOffer canLearnOrWhyNot(SkillVisualNodeState, bool isPreviousFull, int skillPoints);

// Shows what a skill or a node of its tree does, with a button by which the player learns the node.
class SkillVisualInformationDisplay : public Component {
 public:
  static constexpr int price = 1;  // skill points for one level of any node
  Ref<Image> m_iconImage;
  Ref<SmartText> m_name, m_description, m_notEnoughSkillPointsText, m_availableAtRequiredTierText;
  Ref<SuperButton> m_button;
  Ref<SceneObject> m_maxUpgradePrompt, m_notEnoughSkillPointsPrompt, m_upgradePreviousSkillPrompt,
      m_availableAtRequiredTierPrompt;
  FIELDS(m_iconImage, m_name, m_description, m_notEnoughSkillPointsText, m_availableAtRequiredTierText,
         m_button, m_maxUpgradePrompt, m_notEnoughSkillPointsPrompt, m_upgradePreviousSkillPrompt,
         m_availableAtRequiredTierPrompt)

  void InitialiseSkill(const GameLogic::MonsterInstanceData&, size_t skill);
  void InitialiseNode(Ref<GameLogic::MonsterInstanceData>, Ref<SkillVisualTreeDataNode>);
  void _OnClick();

 private:
  void showHint(SkillNodeOffer::Hint);
  Ref<GameLogic::MonsterInstanceData> m_monster;
  Ref<SkillVisualTreeDataNode> m_node;
  CALLS(_OnClick)
  COMPONENT(SkillVisualInformationDisplay)
};
}  // namespace PlayerView
