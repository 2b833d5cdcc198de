#include "ui/system/request_darkenator.h"

#include "core/root/binder.h"
#include "engine/loop/trace.h"
#include "engine/screens/smart_text.h"
#include "online/server_error_popup.h"

namespace PlayerView {
DEFINE_COMPONENT(RequestDarkenator)

void RequestDarkenator::created() { m_content->setActive(SmartText::showsSamples); }

// Shows the hourglass while `online::busyOverlay()` is on, unless the error popup is open.
void RequestDarkenator::update() {
  const bool waits = online::busyOverlay().on() && !online::serverErrorPopup().IsOpen();
  if (waits != m_content->isSwitchedOn() && !SmartText::showsSamples) {
    m_content->setActive(waits);
    trace("Hourglass", {{"shown", waits}});
    m_shownFor = 0;
    m_backKey = waits ? App::Binder::BackKey.addListener(App::BackKeyRank::ServerErrorPopup,
                                                         [] { return App::BackKeyAnswer::Ignored; })
                      : Token();
    if (!waits) online::DarkenatorEnded()();
  }
  m_shownFor += clock().unscaledDelta;
  const double turns = std::floor(m_shownFor), share = std::min(1.0, 2 * (m_shownFor - turns));
  m_sign->setLocalRotation(
      Quaternion::around({0, 0, 1}, -180 * float(turns + share * share * (3 - 2 * share))));
}
}  // namespace PlayerView
