#include "screens/store/purchase_popup.h"

#include "data/localisation/numbers.h"
#include "data/localisation/texts.h"

namespace PlayerView {
DEFINE_COMPONENT(FOMOStorePopupContent)

using data::L;

std::string FOMOStorePopupContent::title() const { return L("STORE_CONFIRM_PURCHASE_TITLE"); }

void FOMOStorePopupContent::onPreShow() {
  m_itemIcon->sprite = m_shown.picture;
  m_overlayIconImage->sprite = m_shown.overlay;
  m_overlayIconImage->object().setActive(!m_shown.overlay.empty());
  m_itemNameText->text = m_shown.name;
  m_itemAmountText->text = "x" + data::FormatCurrency(m_shown.amount);
  m_itemDescription->text = m_shown.text;
  m_price->text = data::FormatIcon("pc_icon") + " " + data::FormatCurrency(m_shown.gems);
}

void FOMOStorePopupContent::_Buy() {
  *m_shown.answer = true;
  _Close();
}

Routine<bool> confirmPurchase(menus::Purchase purchase) {
  const auto answer = purchase.answer;
  co_await showAbove(std::move(purchase));
  co_return *answer;
}
}  // namespace PlayerView
