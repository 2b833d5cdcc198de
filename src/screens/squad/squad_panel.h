#pragma once
#include "engine/screens/scroll.h"
#include "screens/sliding_panel.h"
#include "screens/squad/consumable_cell.h"
#include "screens/squad/strength_cells.h"

namespace PlayerView {
// The squad's panel, despite the name. It sells levels of stats and perks, and lets the player use frenzy
// potions.
class SlidingInventoryMenu : public ISlidingPanel {
 public:
  static constexpr int ITEMS_TAB_INDEX = 3;
  Ref<SceneObject> m_upgradesSectionToggle, m_consumablesSectionToggle, VerticalGroup, m_perksLockedToggle;
  Ref<ScrollRect> m_scrollRect;
  Ref<ItemCell> MainCell;
  Ref<ConsumableItemCell> BerserkCandy;
  Ref<SmartText> PerkCountText, m_perksLockedText;
  float m_consumableCooldownRefreshInterval = 1;  // seconds between two updates of the potion's timer
  FIELDS(m_upgradesSectionToggle, m_consumablesSectionToggle, VerticalGroup, m_perksLockedToggle,
         m_perksLockedText, TabRow, Title, Awning, m_scrollRect, MainCell, BerserkCandy, PerkCountText,
         m_consumableCooldownRefreshInterval)

  void onPreShow() override;
  void onRefresh() override;
  std::string title() const override;
  void setActiveTabIndex(int) override;

 private:
  void enabled() override;
  void update() override;
  void reconstructContent();
  void ReconstructPerkCells();
  void fitHeight();
  void OnUseConsumable(ConsumableType);
  Routine<> UseConsumableRoutine();

  std::vector<Ref<PerkItemCell>> m_perkItemCellList;
  double m_nextCooldownRefresh = 0;
  RoutineHandle m_using, m_growing;
  COMPONENT(SlidingInventoryMenu)
};
}  // namespace PlayerView
