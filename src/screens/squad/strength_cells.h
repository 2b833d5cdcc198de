#pragma once

#include "data/enums/characters.h"
#include "engine/screens/controls.h"
#include "engine/screens/image.h"
#include "engine/screens/smart_text.h"

namespace data {
enum class FeatureType : int;
}

namespace PlayerView {
// Shows a stat of the squad and sells its next level. While the button is held, it sells level after level.
class ItemCell : public Component {
 public:
  Ref<Image> Icon;
  Ref<SmartText> Title, PowerBonus, LevelText, Gain, Price;
  Ref<Button> CellButton;
  Ref<Image> ButtonPlate;
  FIELDS(Icon, Title, PowerBonus, LevelText, Gain, Price, CellButton, ButtonPlate)

  void initialize(data::BaseStat);
  void refresh();
  void onUpgradeButtonClicked();

 private:
  void enabled() override;
  void onClickRefused();
  data::BaseStat m_stat{};
  CALLS(onUpgradeButtonClicked)
  COMPONENT(ItemCell)
};

// Sells the levels of a squad perk. While the perk is locked, shows which level of attack, skills or health
// unlocks it.
class PerkItemCell : public Component {
 public:
  Ref<SceneObject> m_perkDetailsToggle, m_unlocksAtLvlToggle, m_levelGroup, m_iconLocked;
  Ref<Image> m_icon, m_cellButton;
  Ref<SmartText> m_level, m_name, m_description, m_price, m_unlocksAtLvlText, m_progressText;
  Ref<Image> m_progress;
  FIELDS(m_perkDetailsToggle, m_unlocksAtLvlToggle, m_levelGroup, m_iconLocked, m_icon, m_cellButton, m_level,
         m_name, m_description, m_price, m_unlocksAtLvlText, m_progressText, m_progress)

  // `striped`: whether the row is a little darker, as every second one is.
  void Initialise(const std::string& perkId, data::SquadUpgradeStatType, bool striped);
  void Refresh();
  void _OnUpgradeButtonClicked();

 private:
  void enabled() override;
  void onClickRefused();
  Routine<> open();
  bool m_hasOpened = false;  // the unlocking animation has been played
  std::string m_perk;
  data::SquadUpgradeStatType m_statType{};
  CALLS(_OnUpgradeButtonClicked)
  COMPONENT(PerkItemCell)
};
}  // namespace PlayerView
