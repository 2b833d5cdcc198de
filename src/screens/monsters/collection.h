#pragma once
#include "screens/monsters/collection_choice.h"
#include "screens/monsters/collection_families.h"
#include "screens/monsters/collection_squad.h"
#include "ui/menus/menu.h"
#include "ui/openings/monsters.h"
#include "ui/widgets/tabs.h"

namespace PlayerView {
// The collection: the squad, and tabs with all monsters and the pet. Here the player also changes the squad.
class SlidingMonsterCollectionPanel : public Shows<menus::MonsterCollection> {
 public:
  Ref<MonsterCollectionSquadPanel> m_squadPanel;
  Ref<SquadBonus> m_squadBonus;
  Ref<MonsterCollectionCategoryGroupContainer> m_categoryGroupContainer;
  Ref<SceneObject> m_swapModePanel;
  Ref<MonsterCollectionCard> m_monsterSwapCard;
  Ref<Image> m_comesIn;  // full picture of the monster that the player is putting into the squad
  Ref<Tabs> TabRow;
  FIELDS(m_squadPanel, m_squadBonus, m_categoryGroupContainer, m_swapModePanel, m_monsterSwapCard, m_comesIn,
         TabRow)

  void onPreShow() override;
  void onRefresh() override;
  Routine<> onHide() override;
  void onCleanup() override;
  int ActiveTabIndex() const override { return TabRow->indexOfOpenTab(); }

  void RefreshSquadAndMonsterList();  // opens the tab with the monsters, and shows whom the player owns now

  void onCardClicked(Ref<MonsterCollectionCard>);
  void EnterSwapMode(const std::string& monsterToSwapIn);
  void _SquadSwapButtonClicked(int slot);
  void _ExitSwapMode();

 private:
  void enabled() override;
  void onTabOpened(int tab);
  void closeViewSwapButton();
  void refreshSwapMode();
  Routine<> MonsterSwapRoutine(size_t slot);
  Routine<> SummonRoutine(std::string monsterId);

  Ref<MonsterCollectionCardViewSwapButton> m_viewSwapButton;
  std::string m_swappingCollectionMonster;  // id of the monster that is to join the squad; empty: none
  RoutineHandle m_greeting, m_swapping, m_summoning;
  COMPONENT(SlidingMonsterCollectionPanel)
};
}  // namespace PlayerView
