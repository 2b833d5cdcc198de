#pragma once
#include "screens/skills/skill_nodes.h"
#include "ui/widgets/super_button.h"

namespace PlayerView {
// What can be done about a node, or why nothing can.
struct SkillNodeOffer {
  ENUM_MEMBER(Hint, None, AllLearned, NoPoints, PreviousFirst, LaterTier)
  Hint hint{};
  bool unlocks = false;  // it is something new, not another level
  bool isOpen = false;   // for a tap
};
SkillNodeOffer offerOf(SkillVisualNodeState, bool isPreviousFull, int skillPoints);

// Says what a skill or something that it can learn does, and lets the player learn it.
class SkillVisualInformationDisplay : public Component {
 public:
  static constexpr int price = 1;  // skill points, whatever is learned
  Ref<Image> m_iconImage;
  Ref<Text> m_name, m_description, m_notEnoughSkillPointsText, m_availableAtRequiredTierText;
  Ref<SuperButton> m_button;
  Ref<SceneObject> m_maxUpgradePrompt, m_notEnoughSkillPointsPrompt, m_upgradePreviousSkillPrompt,
      m_availableAtRequiredTierPrompt;
  // Of a skill: what it can learn next, and with which star.
  Ref<SceneObject> m_next;
  Ref<Image> m_nextImage;
  Ref<Text> m_nextStar, m_nextName, m_nextDescription;
  FIELDS(m_next, m_nextImage, m_nextStar, m_nextName, m_nextDescription, m_iconImage, m_name, m_description,
         m_notEnoughSkillPointsText, m_availableAtRequiredTierText, m_button, m_maxUpgradePrompt,
         m_notEnoughSkillPointsPrompt, m_upgradePreviousSkillPrompt, m_availableAtRequiredTierPrompt)

  void InitialiseSkill(const GameLogic::MonsterInstanceData&, size_t skill);
  // `previous` comes before it in its tree; the first node has none.
  void InitialiseNode(Ref<GameLogic::MonsterInstanceData>, Ref<SkillVisualTreeDataNode>,
                      Ref<SkillVisualTreeDataNode> previous);
  void _OnClick();

 private:
  void say(SkillNodeOffer::Hint);
  void showNext(const GameLogic::MonsterInstanceData&, size_t skill);
  Ref<GameLogic::MonsterInstanceData> m_monster;
  Ref<SkillVisualTreeDataNode> m_node;
  CALLS(_OnClick)
  COMPONENT(SkillVisualInformationDisplay)
};
}  // namespace PlayerView
