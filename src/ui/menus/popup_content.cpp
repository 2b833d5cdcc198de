#include "ui/menus/popup_content.h"

#include "data/enums/resource_type.h"
#include "data/localisation/icon_localiser.h"
#include "data/localisation/localisation_utility.h"
#include "data/looks/art_resource_system.h"
#include "engine/content/call.h"
#include "engine/screens/controls.h"
#include "platform/device/notifications.h"
#include "player/rewards/price.h"
#include "ui/menus/menu_system.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(PopupContent)
DEFINE_COMPONENT(ConfirmationPopupContent)
DEFINE_COMPONENT(ExitPopupContent)
DEFINE_COMPONENT(EnableNotificationsIOS)
SPENDING_CALLS(PopupContent, ExecuteCTA)
// Either answer may cost the player something, or do something that cannot be undone.
SPENDING_CALLS(ConfirmationPopupContent, _Yes, _No)
SPENDING_CALLS(ExitPopupContent, _Exit)

void PopupContent::onPreShow() {
  m_itemHolder->setActive(!m_shown.picture.empty());
  m_itemIcon->sprite = m_shown.picture;
  m_itemDescription->text = m_shown.text;
  m_buttonText->text = m_shown.button.value_or(data::L("UI_PROMPT_OK"));
  m_buttonText->object().parent()->setActive(!m_buttonText->text.empty());
  m_contentMenu->setCloseButtonVisibility(!m_shown.hideCloseButton);
  m_autoClose.stop();
  if (m_shown.autoCloseDuration) start(m_autoClose, closeLater(*m_shown.autoCloseDuration));
}

menus::Info gemsNeeded(const GameLogic::Price& price, std::function<void()> OnClick) {
  using data::L, data::ResourceType;
  const auto gems = price.resources.find(ResourceType::Diamond);
  const auto* art = Binder::ArtResources->RewardItems.GetResourceForCurrency(ResourceType::Diamond);
  const std::string name = L("ITEM_PREMIUM_CURRENCY");
  return {.title = L("POPUP_NEED_PC_TITLE", name),
          .text = L("POPUP_NEED_CURRENCY_DESC",
                    CostLocaliser::FormatCurrency(gems == price.resources.end() ? 0 : gems->second), name),
          .button = L("UI_PROMPT_GET_CURRENCY"),
          .picture = art ? art->LargeSprite : Sprite(),
          .OnClick = std::move(OnClick)};
}

void PopupContent::ExecuteCTA() {
  if (Binder::System<MenuSystem>->refusesMenuChanges()) return;
  if (m_shown.OnClick) m_shown.OnClick();
  _Close();
}

Routine<> PopupContent::closeLater(double duration) {
  co_await unscaledSeconds(duration);
  co_await closeWhenOnTop();
}

void ConfirmationPopupContent::onPreShow() {
  m_question->text = m_shown.text;
  m_yesText->text = m_shown.yes;
  m_noText->text = m_shown.no;
}

void ConfirmationPopupContent::answer(bool yes) {
  *m_shown.answer = yes;
  _Close();
}

std::string ExitPopupContent::title() const { return data::L("UI_PROMPT_QUIT"); }

void ExitPopupContent::onPreShow() {
  m_exitText->text = data::L(m_shown.ExitMessage);
  m_resumeText->text = data::L(m_shown.ResumeMessage);
}

void ExitPopupContent::closeAndCall(const std::function<void()>& callback) {
  if (Binder::System<MenuSystem>->refusesMenuChanges()) return;
  _Close();
  if (callback) callback();
}

std::string EnableNotificationsIOS::title() const { return data::L("UI_PROMPT_NOTIFICATIONS"); }

void EnableNotificationsIOS::_ClickOk() {
  if (Binder::System<MenuSystem>->refusesMenuChanges()) return;
  platform::pushNotifications().RegisterDevice();
  _Close();
}
}  // namespace PlayerView
