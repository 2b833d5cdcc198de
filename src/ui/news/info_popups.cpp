#include "ui/news/info_popups.h"

#include "data/enums/menu_content_type.h"
#include "data/localisation/numbers.h"
#include "data/localisation/texts.h"
#include "platform/device/browser.h"
#include "platform/device/notifications.h"

namespace PlayerView {
DEFINE_COMPONENT(LinksPopupContent)
DEFINE_COMPONENT(FOMOStorePopupContent)
DEFINE_COMPONENT(FacebookConnectPopupContent)
DEFINE_COMPONENT(DailyDungeonMiniPopupContent)

using data::L;

void LinksPopupContent::onPreShow() {
  m_pictureRoot->setActive(!m_shown.picture.empty());
  m_picture->sprite = m_shown.picture;
  BodyText->text = m_shown.text;
  const auto& buttons = Pages->children();
  for (size_t i = 0; i < buttons.size(); ++i) {
    buttons[i]->setActive(i < m_shown.pages.size());
    if (i < m_shown.pages.size()) buttons[i]->findBelow<Text>()->text = m_shown.pages[i].label;
  }
}

void LinksPopupContent::open(size_t page) {
  if (page < m_shown.pages.size() && platform::isWebAddress(m_shown.pages[page].address))
    platform::openAddress(m_shown.pages[page].address);
}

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

void FacebookConnectPopupContent::onPreShow() {
  m_connected = false;
  m_contentMenu->setCloseButtonVisibility(false);
  m_button->setActive(m_shown.hasNoConnection);
  m_buttonText->text = L(m_shown.hasNoConnection ? "UI_PROMPT_OK" : "UI_PROMPT_CONTINUE");
  m_text->text = L(m_shown.hasNoConnection ? "FACEBOOK_NO_CONNECTION_DESCIPTION" : "UI_STATUS_CONNECTING");
}

void FacebookConnectPopupContent::onConnect() {
  m_connected = true;
  _Close();
}

void FacebookConnectPopupContent::onConnectFailed() {
  m_text->text = L("FACEBOOK_CONNECT_FAILED");
  m_button->setActive(true);
}

// Also who leaves by the back key has answered.
void FacebookConnectPopupContent::onCleanup() {
  if (const auto tell = std::exchange(m_shown.CompletionCallback, {})) tell(m_connected);
}

Routine<bool> confirmPurchase(menus::Purchase purchase) {
  const auto answer = purchase.answer;
  co_await showAbove(std::move(purchase));
  co_return *answer;
}

Routine<> askForNotifications() {
  if (co_await questionLater({.title = L("UI_PROMPT_NOTIFICATIONS"),
                              .text = L("NOTIFICATION_DIALOG"),
                              .yes = L("UI_PROMPT_OK"),
                              .no = L("UI_PROMPT_NO_THANKS")}))
    platform::pushNotifications().RegisterDevice();
}

void offerFirstPet() {
  openMenu(menus::Info{.content = data::MenuContentType::PetFirstTimeLTOContent,
                       .title = L("REWARD_FTO_TITLE"),
                       .text = L("FTO_TITLE_PET_1"),
                       .button = {},
                       .picture = "comet"});
}
}  // namespace PlayerView
