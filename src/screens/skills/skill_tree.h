#pragma once
#include "screens/monsters/profile_panels.h"
#include "screens/skills/skill_button.h"
#include "screens/skills/skill_information.h"
#include "ui/menus/menu.h"
#include "ui/openings/skills.h"
#include "ui/widgets/resource_image.h"

namespace PlayerView {
class MonsterProfile3DHandler;

// The trees of a monster's three skills, side by side. Below them are the details of the selected skill or
// node.
class SlidingSkillTreePanel : public Shows<menus::SkillTree> {
 public:
  Ref<SceneObject> m_monsterPortraitImage;  // area of the screen in which the monster is shown in 3D
  Ref<Gradient> m_backingImage;
  Ref<Text> m_monsterLogoHandler, m_skillPoints;
  Ref<Button> RespecButton;
  Ref<SceneObject> m_arrowsContainer;
  Ref<SkillVisualInformationDisplay> m_visualInformationDisplay;
  FIELDS(m_monsterPortraitImage, m_monsterLogoHandler, m_backingImage, m_skillPoints, RespecButton,
         m_arrowsContainer, m_visualInformationDisplay)

  void onPreShow() override;
  void onRefresh() override;
  void OnNodeInspected(Ref<SkillVisualTreeDataNode>);
  void _OnSkillButtonClicked(int skill) { InspectSkillTree(size_t(skill), true); }
  void _OnReSpec();
  void _GetNextMonster(int direction);  // 1: shows the trees of the next monster; -1: of the previous one

 private:
  void enabled() override;
  MonsterProfile3DHandler& stage() const;
  void showMonsterOnStage();
  void Initialise();
  void LoadSkillTreeDataInformation();
  void InspectSkillTree(size_t skill, bool showsSkillInformation);
  void inspectLearnableNode(size_t mostTrees = 3);
  void deselectNode();
  void OnMonsterSkillUpgraded(Ref<GameLogic::MonsterInstanceData>, const data::SkillTreeNodeData&);

  std::vector<Ref<SkillTreeContainer>> m_skillTreeContainers;
  std::vector<Ref<SkillHudButton>> m_skillHudButtonList;
  Ref<SkillVisualTreeDataNode> m_inspectedNode;
  MonsterArrows m_arrows;
  CALLS(_OnSkillButtonClicked, _OnReSpec, _GetNextMonster)
  COMPONENT(SlidingSkillTreePanel)
};
}  // namespace PlayerView
