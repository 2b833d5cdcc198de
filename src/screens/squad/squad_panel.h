#pragma once
#include <array>

#include "data/enums/characters.h"
#include "engine/motion/animator.h"
#include "engine/screens/image.h"
#include "engine/screens/scroll.h"
#include "logic/events/player_events.h"
#include "screens/sliding_panel.h"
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
  Ref<SceneObject> m_upgradesSectionToggle, m_consumablesSectionToggle, VerticalGroup, Potion;
  Ref<ScrollRect> m_scrollRect;
  Ref<SquadStatCell> MainCell;
  Ref<Text> PerkCountText, m_amountText, m_drinkText;
  Ref<Image> m_drinkPlate;
  FIELDS(m_upgradesSectionToggle, m_consumablesSectionToggle, VerticalGroup, Potion, TabRow, m_scrollRect, MainCell,
         PerkCountText, m_amountText, m_drinkText, m_drinkPlate)

  void onPreShow(const std::any& parameter) override;
  std::string title() const override;
  void setActiveTabIndex(int) override;
  void OnUseConsumable();

 private:
  void enabled() override;
  void update() override;
  void reconstructContent();
  void ReconstructPerkCells();
  void showPotion();
  Routine<> drink();
  void onUpped(data::BaseStat, int, bool) { m_queuedRefresh = true; }
  void onGained(const GameLogic::ResourceGain&) { m_queuedRefresh = true; }

  bool m_queuedRefresh = false;
  std::vector<Ref<PerkItemCell>> m_perkItemCellList;
  RoutineHandle m_drinking;
  CALLS(onTabButtonClicked, OnUseConsumable)
  COMPONENT(SlidingInventoryMenu)
};
}  // namespace PlayerView
