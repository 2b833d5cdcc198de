#pragma once
#include "engine/screens/image.h"
#include "engine/system/token.h"
#include "ui/menus/menu.h"
#include "ui/openings/store.h"
#include "ui/widgets/prizes.h"

namespace PlayerView {
// Asks the player to confirm a purchase in the store.
class FOMOStorePopupContent : public Shows<menus::Purchase> {
 public:
  Ref<Image> m_itemIcon, m_overlayIconImage;
  Ref<SmartText> m_itemNameText, m_itemAmountText, m_itemDescription, m_price;
  FIELDS(m_itemIcon, m_overlayIconImage, m_itemNameText, m_itemAmountText, m_itemDescription, m_price)

  void onPreShow() override;
  std::string title() const override;
  void _Buy();
  void _OnOddsButtonPressed();

 private:
  void update() override;
  CALLS(_Buy, _Close, _OnOddsButtonPressed)
  COMPONENT(FOMOStorePopupContent)
};

// Shows how many common and epic buffs are in a hunt's pack. These numbers are fixed, not chances as the name
// says.
class UproarOddsContent : public Shows<menus::HuntPackOdds> {
 public:
  Ref<SmartText> CommonText, EpicText;
  FIELDS(CommonText, EpicText)

  void onPreShow() override;
  std::string title() const override;
  COMPONENT(UproarOddsContent)
};

// Shows how much the player lacks for a purchase, and where he can get it.
class ShopOfferMiniPopupContent : public Shows<menus::TooDear> {
 public:
  Ref<Image> m_icon;
  Ref<SmartText> m_missing, m_word, From;
  Ref<SceneObject> Sources;  // pictures that show where to get gems; visible only if gems are missing
  FIELDS(m_icon, m_missing, m_word, From, Sources)

  void onPreShow() override;
  std::string title() const override;

 private:
  // Returns the currency or potion that the popup shows, with its amount.
  RewardVisualInformation missingPartOfPrice() const;
  CALLS(_Close)
  COMPONENT(ShopOfferMiniPopupContent)
};

// Asks the player in a popup above the store whether he wants to buy this. Returns true if he confirms.
Routine<bool> confirmPurchase(menus::Purchase);
}  // namespace PlayerView
