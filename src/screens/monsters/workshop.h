#pragma once
#include "engine/motion/tween.h"
#include "screens/monsters/profile_growth.h"
#include "screens/monsters/workbench.h"
#include "screens/monsters/workshop_parts.h"
#include "screens/sliding_panel.h"
#include "ui/openings/monsters.h"
#include "ui/widgets/monster_stars.h"
#include "ui/widgets/super_button.h"

namespace PlayerView {
// Shows how many materials the player has for a monster, and what its next step of evolution costs.
class MonsterEvoCraftMaterialSelectionArea : public Component {
 public:
  Ref<Image> m_monsterPortrait;
  Ref<MonsterEvoTierContainer> m_evoTierList;
  Ref<SmartText> m_monsterLogoHandler, m_moreToGoCalloutText;
  Ref<SceneObject> m_materialList, m_moreToGoArrow;
  FIELDS(m_monsterPortrait, m_monsterLogoHandler, m_evoTierList, m_moreToGoCalloutText, m_materialList,
         m_moreToGoArrow)

  void Initialise(const GameLogic::MonsterInstanceData&, const Workbench&, data::EvoMaterialType chosen);
  COMPONENT(MonsterEvoCraftMaterialSelectionArea)
};

// Shows which materials the player uses up for crafting and which he gets, and below them what he can do
// next.
class MonsterEvoMaterialCraftingArea : public Component {
 public:
  Ref<MonsterMaterial> m_craftingMaterial, m_resultingMaterial;
  Ref<SceneObject> m_craftRect, m_enoughMaterialsRect, m_notEnoughMaterialsRect, m_notEnoughAfterCraftingRect;
  Ref<SuperButton> m_craftButton, m_enhanceButton;
  Ref<SmartText> m_craftText, m_enoughMaterialsText, m_notEnoughMaterialsText,
      m_notEnoughAfterCraftingHelpText;
  FIELDS(m_craftingMaterial, m_resultingMaterial, m_craftRect, m_enoughMaterialsRect,
         m_notEnoughMaterialsRect, m_notEnoughAfterCraftingRect, m_craftButton, m_enhanceButton, m_craftText,
         m_enoughMaterialsText, m_notEnoughMaterialsText, m_notEnoughAfterCraftingHelpText)

  void InitialiseMaterials(const GameLogic::MonsterInstanceData&, const Workbench&,
                           data::EvoMaterialType chosen);
  void SetCraftingState(const GameLogic::MonsterInstanceData&, const Workbench&, data::EvoMaterialType chosen,
                        Workbench::State);
  void showOnlyPanel(const Ref<SceneObject>&);  // shows this panel and hides the others; null hides all
  COMPONENT(MonsterEvoMaterialCraftingArea)
};

// The workshop, where the player turns materials that he does not need into those that a monster needs.
class MonsterCraftPanel : public Shows<menus::MonsterCraft, ISlidingPanel> {
 public:
  Ref<MonsterEvoCraftMaterialSelectionArea> m_selectableArea;
  Ref<MonsterEvoMaterialCraftingArea> m_craftingArea;
  Ref<SceneObject> m_blockingPanel, Forge;
  Ref<MonsterMaterial> m_resultingMaterialHolder;
  FIELDS(m_selectableArea, m_craftingArea, m_blockingPanel, Forge, m_resultingMaterialHolder, TabRow, Title,
         Awning)

  void SelectMaterial(data::EvoMaterialType);

  void onPreShow() override;
  void onRefresh() override;
  void onCleanup() override;

 private:
  using Monster = Ref<GameLogic::MonsterInstanceData>;
  void enabled() override;
  Workbench makeWorkbench() const;
  void show(bool justOpened);
  void SetDefault();
  // `alpha` is how dark everything behind the crafting animation becomes, from 0 to 1.
  void darkenBehindAnimation(float alpha, double seconds);

  void _Craft();
  void _Enhance();
  void _OpenStore();
  void _SkipAnimation();  // ends the crafting animation
  Routine<> craft(bool craftingUp);
  Routine<> buyAffordableEnhancements();
  Routine<> playCraftingAnimation();
  void OnMonsterCraft(Monster, bool craftingUp);
  void closeAfterEvolution(Monster, const std::vector<GameLogic::Reward>&);

  data::EvoMaterialType m_chosen{};  // rarity of the materials from which the player will craft
  RoutineHandle m_asking, m_hammering, m_leaving;
  Tween m_veil;
  Token m_lessonWaits;
  CALLS(_Craft, _Enhance, _OpenStore, _SkipAnimation)
  COMPONENT(MonsterCraftPanel)
};
}  // namespace PlayerView
