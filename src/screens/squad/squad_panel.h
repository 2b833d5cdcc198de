#pragma once
#include <array>

#include "data/enums/characters.h"
#include "engine/motion/animator.h"
#include "engine/screens/image.h"
#include "engine/screens/scroll.h"
#include "screens/sliding_panel.h"
#include "screens/squad/consumable_cell.h"
#include "ui/hud/turbo_click.h"

namespace PlayerView {
// One strength of the squad: how great it is, and what the next level costs. Held down, its button buys on.
class SquadStatCell : public Component {
 public:
  Ref<Image> Icon;
  Ref<Text> Title, PowerBonus, LevelText, Gain, Price;
  Ref<TurboClick> CellButton;
  Ref<Image> ButtonPlate;
  FIELDS(Icon, Title, PowerBonus, LevelText, Gain, Price, CellButton, ButtonPlate)

  void Initialise(data::BaseStat);
  void Refresh();
  void OnBuy();

 private:
  void enabled() override;
  data::BaseStat m_stat{};
  CALLS(OnBuy)
  COMPONENT(SquadStatCell)
};

// A perk that belongs to a strength. The next one of the list says what it takes.
class PerkItemCell : public Component {
 public:
  Ref<SceneObject> m_perkDetailsToggle, m_unlocksAtLvlToggle, m_levelGroup, m_iconLocked;
  Ref<Image> m_icon, m_cellButton;
  Ref<Text> m_level, m_name, m_description, m_price, m_unlocksAtLvlText, m_progressText;
  Ref<Image> m_progress;
  FIELDS(m_perkDetailsToggle, m_unlocksAtLvlToggle, m_levelGroup, m_iconLocked, m_icon, m_cellButton, m_level,
         m_name, m_description, m_price, m_unlocksAtLvlText, m_progressText, m_progress)

  void Initialise(const std::string& perkId, data::SquadUpgradeStatType);
  void Refresh();
  void OnBuy();

 private:
  std::string m_perk;
  data::SquadUpgradeStatType m_statType{};
  CALLS(OnBuy)
  COMPONENT(PerkItemCell)
};

// The panel in which coins become strength, energy becomes perks, and potions are drunk, while the fight goes
// on above it.
class SlidingInventoryMenu : public SlidingPanel {
 public:
  static constexpr int ITEMS_TAB_INDEX = 3;
  Ref<SceneObject> m_upgradesSectionToggle, m_consumablesSectionToggle, VerticalGroup;
  Ref<SceneObject> m_morePerksComeToggle;  // a picture where the list will grow
  Ref<ScrollRect> m_scrollRect;
  Ref<SquadStatCell> MainCell;
  Ref<ConsumableItemCell> BerserkCandy;
  Ref<Text> PerkCountText;
  float m_consumableCooldownRefreshInterval = 1;  // seconds
  FIELDS(m_upgradesSectionToggle, m_consumablesSectionToggle, VerticalGroup, m_morePerksComeToggle, TabRow,
         Title, Awning, m_scrollRect, MainCell, BerserkCandy, PerkCountText,
         m_consumableCooldownRefreshInterval)

  void onPreShow(const std::any& parameter) override;
  void onRefresh() override;
  std::string title() const override;
  void setActiveTabIndex(int) override;

 private:
  void enabled() override;
  void update() override;
  void reconstructContent();
  void ReconstructPerkCells();
  void OnUseConsumable(ConsumableType);
  Routine<> UseConsumableRoutine();

  std::vector<Ref<PerkItemCell>> m_perkItemCellList;
  double m_nextCooldownRefresh = 0;
  RoutineHandle m_using;
  CALLS(onTabButtonClicked)
  COMPONENT(SlidingInventoryMenu)
};
}  // namespace PlayerView
