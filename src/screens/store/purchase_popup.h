#pragma once
#include "engine/screens/image.h"
#include "engine/system/token.h"
#include "ui/menus/menu.h"
#include "ui/openings/store.h"
#include "ui/widgets/prizes.h"

namespace PlayerView {
// Something that is sold, before it is paid: goods from the shelf, or a hunt's pack, which tells what may be
// in it.
class FOMOStorePopupContent : public Shows<menus::Purchase> {
 public:
  Ref<Image> m_itemIcon, m_overlayIconImage;
  Ref<Text> m_itemNameText, m_itemAmountText, m_itemDescription, m_price;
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

// How many buffs of each kind a hunt's pack holds.
class UproarOddsContent : public Shows<menus::HuntPackOdds> {
 public:
  Ref<Text> CommonText, EpicText;
  FIELDS(CommonText, EpicText)

  void onPreShow() override;
  std::string title() const override;
  COMPONENT(UproarOddsContent)
};

// So much is missing for what the player wants, and where it comes from without paying.
class ShopOfferMiniPopupContent : public Shows<menus::TooDear> {
 public:
  Ref<Image> m_icon;
  Ref<Text> m_missing, m_word, From;
  Ref<SceneObject> Sources;  // of gems
  FIELDS(m_icon, m_missing, m_word, From, Sources)

  void onPreShow() override;
  std::string title() const override;

 private:
  Prize missing() const;  // the first thing that he lacks
  CALLS(_Close)
  COMPONENT(ShopOfferMiniPopupContent)
};

Routine<bool> confirmPurchase(menus::Purchase);  // above the store
}  // namespace PlayerView
