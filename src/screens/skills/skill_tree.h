#pragma once
#include "screens/skills/skill_button.h"
#include "screens/skills/skill_information.h"
#include "ui/menus/menu.h"
#include "ui/openings/skills.h"
#include "ui/widgets/resource_image.h"

namespace PlayerView {
// The trees of a monster's three skills, side by side. Below them are the details of the selected skill or
// node.
class SlidingSkillTreePanel : public Shows<menus::SkillTree> {
 public:
  Ref<Image> m_monsterPortraitImage;
  Ref<GradientColor> m_backingImage;
  Ref<SmartText> m_monsterLogoHandler, m_skillPoints;
  Ref<Button> RespecButton;
  Ref<SkillVisualInformationDisplay> m_visualInformationDisplay;
  FIELDS(m_monsterPortraitImage, m_monsterLogoHandler, m_backingImage, m_skillPoints, RespecButton,
         m_visualInformationDisplay)

  void onPreShow() override;
  void onRefresh() override;
  void OnNodeInspected(Ref<SkillVisualTreeDataNode>);
  void _OnSkillButtonClicked(int skill) { InspectSkillTree(size_t(skill), true); }
  void _OnReSpec();

 private:
  void enabled() override;
  void Initialise();
  void LoadSkillTreeDataInformation();
  void InspectSkillTree(size_t skill, bool showsSkillInformation);
  void deselectNode();
  void OnMonsterSkillUpgraded(Ref<GameLogic::MonsterInstanceData>, const data::SkillTreeNodeData&);

  std::vector<Ref<SkillTreeContainer>> m_skillTreeContainers;
  std::vector<Ref<SkillHudButton>> m_skillHudButtonList;
  Ref<SkillVisualTreeDataNode> m_inspectedNode;
  CALLS(_OnSkillButtonClicked, _OnReSpec)
  COMPONENT(SlidingSkillTreePanel)
};
}  // namespace PlayerView
