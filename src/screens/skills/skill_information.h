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
  Ref<Text> m_name, m_description, m_notEnoughSkillPointsText, m_availableAtRequiredTierText;
  Ref<SuperButton> m_button;
  Ref<SceneObject> Hold;  // tells the player that he can hold the button to learn several levels
  Ref<SceneObject> m_maxUpgradePrompt, m_notEnoughSkillPointsPrompt, m_upgradePreviousSkillPrompt,
      m_availableAtRequiredTierPrompt;
  // Shows the skill's next node to learn, if there is one. Hidden while the panel describes a node.
  Ref<SceneObject> m_next;
  Ref<Image> m_nextImage;
  Ref<Text> m_nextStar, m_nextName, m_nextDescription;
  FIELDS(Hold, m_next, m_nextImage, m_nextStar, m_nextName, m_nextDescription, m_iconImage, m_name,
         m_description, m_notEnoughSkillPointsText, m_availableAtRequiredTierText, m_button,
         m_maxUpgradePrompt, m_notEnoughSkillPointsPrompt, m_upgradePreviousSkillPrompt,
         m_availableAtRequiredTierPrompt)

  void InitialiseSkill(const GameLogic::MonsterInstanceData&, size_t skill);
  void InitialiseNode(Ref<GameLogic::MonsterInstanceData>, Ref<SkillVisualTreeDataNode>);
  void _OnClick();

 private:
  void showHint(SkillNodeOffer::Hint);
  void showNextNode(const GameLogic::MonsterInstanceData&, size_t skill);
  Ref<GameLogic::MonsterInstanceData> m_monster;
  Ref<SkillVisualTreeDataNode> m_node;
  CALLS(_OnClick)
  COMPONENT(SkillVisualInformationDisplay)
};
}  // namespace PlayerView
