#pragma once
#include "screens/monsters/collection_choice.h"
#include "screens/monsters/collection_families.h"
#include "screens/monsters/collection_squad.h"
#include "ui/menus/menu.h"
#include "ui/openings/monsters.h"
#include "ui/widgets/tabs.h"

namespace PlayerView {
// The squad on its stage, and below it everybody who belongs to the player or could. Whoever is not in the
// squad can take somebody's place: then the squad is asked who makes room.
class SlidingMonsterCollectionPanel : public Shows<menus::MonsterCollection> {
 public:
  Ref<MonsterCollectionSquadPanel> m_squadPanel;
  Ref<SquadBonus> m_squadBonus;
  Ref<MonsterCollectionCategoryGroupContainer> m_categoryGroupContainer;
  Ref<SceneObject> m_swapModePanel;
  Ref<MonsterCollectionCard> m_monsterSwapCard;
  Ref<Image> m_comesIn;  // the whole of it
  Ref<Tabs> TabRow;
  FIELDS(m_squadPanel, m_squadBonus, m_categoryGroupContainer, m_swapModePanel, m_monsterSwapCard, m_comesIn,
         TabRow)

  void onPreShow() override;
  void onRefresh() override;
  Routine<> onHide() override;
  void onCleanup() override;
  bool onCloseButtonClicked() override { return sendsBack(); }
  bool onBackButtonClicked() override { return sendsBack(); }
  int ActiveTabIndex() const override { return TabRow->openTab(); }

  void onCardClicked(Ref<MonsterCollectionCard>);
  void EnterSwapMode(const std::string& monsterToSwapIn);
  void _SquadSwapButtonClicked(int slot);
  void _ExitSwapMode();
  bool sendsBack();  // whoever was to come in

 private:
  void enabled() override;
  void showSwapMode();
  Routine<> MonsterSwapRoutine(size_t slot);
  Routine<> SummonRoutine(std::string monsterId);

  Ref<MonsterCollectionCardViewSwapButton> m_viewSwapButton;
  std::string m_swappingCollectionMonster;  // who comes in; empty: nobody
  RoutineHandle m_greeting, m_swapping, m_summoning;
  CALLS(_ExitSwapMode)
  COMPONENT(SlidingMonsterCollectionPanel)
};
}  // namespace PlayerView
