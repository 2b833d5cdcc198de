#include "ui/menus/popup_content.h"

#include "core/root/binder.h"
#include "data/localisation/texts.h"
#include "engine/content/call.h"
#include "engine/screens/controls.h"
#include "engine/screens/touch_input.h"
#include "platform/device/notifications.h"
#include "ui/menus/menu_system.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(PopupContent)
DEFINE_COMPONENT(ConfirmationPopupContent)
DEFINE_COMPONENT(EnableNotificationsIOS)
SPENDING_CALLS(PopupContent, ExecuteCTA)
// Either answer may cost the player something, or do something that cannot be undone.
SPENDING_CALLS(ConfirmationPopupContent, _Yes, _No)

void PopupContent::onPreShow() {
  m_itemHolder->setActive(!m_shown.picture.empty());
  m_itemIcon->sprite = m_shown.picture;
  m_itemDescription->text = m_shown.text;
  m_buttonText->text = m_shown.button.empty() ? data::L("UI_PROMPT_OK") : m_shown.button;
  m_hold->setActive(bool(m_shown.next));
  m_contentMenu->setCloseButtonVisibility(!m_shown.hideCloseButton);
  m_autoClose.stop();
  if (m_shown.autoCloseDuration) start(m_autoClose, closeLater(*m_shown.autoCloseDuration));
}

// While the player holds the button of a popup with `Info::next`, acts as if he tapped it again and again.
void PopupContent::update() {
  constexpr double untilFirst = 0.6, untilNext = 0.3, untilLater = 0.15;  // seconds
  constexpr int slowOnes = 3;  // so often the player has time to read what he buys next
  const double now = clock().unscaledTime;
  // A purchase takes the button from the finger, because taps are off until the server answers.
  const TouchInput& touch = *App::Binder::Touch;
  m_isHeld = isOnTop() && (m_button->state() == Selectable::State::Pressed ||
                           (m_isHeld && touch.isDownIn(m_button->object())));
  if (!m_isHeld) {
    m_timesActedHeld = 0;
    m_actsAgainAt = now + untilFirst;
  } else if (m_shown.next && (m_untilNext.running() || now >= m_actsAgainAt)) {
    m_actsAgainAt = now + (m_timesActedHeld < slowOnes ? untilNext : untilLater);
    if (m_untilNext.running()) return;
    ++m_timesActedHeld;
    act();
  }
}

// Ignores the click at the end of a long press that has acted already.
void PopupContent::ExecuteCTA() {
  if (m_timesActedHeld == 0) act();
}

void PopupContent::act() {
  if (Binder::System<MenuSystem>->refusesMenuChanges() || m_untilNext.running()) return;
  if (m_shown.OnClick) m_shown.OnClick();
  if (m_shown.next) return start(m_untilNext, showNext());
  _Close();
}

Routine<> PopupContent::showNext() {
  auto next = co_await m_shown.next();
  if (!next) co_return co_await closeWhenOnTop();
  m_shown = std::move(*next);
  onPreShow();
  m_button->markActionChanged();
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

std::string EnableNotificationsIOS::title() const { return data::L("UI_PROMPT_NOTIFICATIONS"); }

void EnableNotificationsIOS::_ClickOk() {
  if (Binder::System<MenuSystem>->refusesMenuChanges()) return;
  platform::pushNotifications().RegisterDevice();
  _Close();
}
}  // namespace PlayerView
