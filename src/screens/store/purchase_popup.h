#pragma once
#include "engine/screens/image.h"
#include "ui/menus/menu.h"
#include "ui/openings/store.h"

namespace PlayerView {
// Something for gems, before they are spent.
class FOMOStorePopupContent : public Shows<menus::Purchase> {
 public:
  Ref<Image> m_itemIcon, m_overlayIconImage;
  Ref<Text> m_itemNameText, m_itemAmountText, m_itemDescription, m_price;
  FIELDS(m_itemIcon, m_overlayIconImage, m_itemNameText, m_itemAmountText, m_itemDescription, m_price)

  void onPreShow() override;
  std::string title() const override;
  void _Buy();

 private:
  CALLS(_Buy, _Close)
  COMPONENT(FOMOStorePopupContent)
};

Routine<bool> confirmPurchase(menus::Purchase);  // above the store
}  // namespace PlayerView
