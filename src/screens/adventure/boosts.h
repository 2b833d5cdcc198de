#pragma once
#include "engine/screens/controls.h"
#include "engine/screens/image.h"
#include "player/profile/shop.h"

// Boosts: bonuses that stay for ever and are bought with tokens.
namespace PlayerView {
// A boost that the player can buy next, with its price.
class PrestigeBoostItem : public Component {
 public:
  Ref<Button> m_button;
  Ref<Image> m_image, m_plate;
  Ref<SmartText> m_description, m_value, m_costText;
  FIELDS(m_button, m_image, m_plate, m_description, m_value, m_costText)

  void Initialise(const GameLogic::PrestigeBuffOffer&);
  void ShowPrestigeConfirmationPrompt();

 private:
  void enabled() override;
  void onClickRefused();
  GameLogic::PrestigeBuffOffer m_offer;
  CALLS(ShowPrestigeConfirmationPrompt)
  COMPONENT(PrestigeBoostItem)
};

class PrestigeBoostStoreTab : public Component {
 public:
  std::vector<Ref<PrestigeBoostItem>> m_prestigeBoostItemList;
  Ref<SceneObject> m_soldOut;
  FIELDS(m_prestigeBoostItemList, m_soldOut)
  void Refresh();
  COMPONENT(PrestigeBoostStoreTab)
};

// A boost that the player owns: its whole bonus, and how many levels of it he has bought.
class PrestigeBoostItemOverviewCell : public Component {
 public:
  Ref<Image> m_boostIcon;
  Ref<SmartText> m_boostDescription, m_boostValue, m_boostPurchaseAmount;
  FIELDS(m_boostIcon, m_boostDescription, m_boostValue, m_boostPurchaseAmount)
  void Initialise(const std::string& buffId, float value, int levels);
  COMPONENT(PrestigeBoostItemOverviewCell)
};

class PrestigeBoostOverviewTab : public Component {
 public:
  Ref<SceneObject> m_verticalLayoutGroup, m_storeEmptyToggle, m_tip;
  FIELDS(m_verticalLayoutGroup, m_storeEmptyToggle, m_tip)
  void Refresh();

 private:
  std::vector<Ref<PrestigeBoostItemOverviewCell>> m_boostItemCellList;
  COMPONENT(PrestigeBoostOverviewTab)
};
}  // namespace PlayerView
