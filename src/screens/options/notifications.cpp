#include "screens/options/notifications.h"

#include "data/localisation/texts.h"
#include "platform/device/notifications.h"
#include "ui/openings/popups.h"

namespace PlayerView {
using data::L;

Routine<> askForNotifications() {
  if (co_await questionLater({.title = L("UI_PROMPT_NOTIFICATIONS"),
                              .text = L("NOTIFICATION_DIALOG"),
                              .yes = L("UI_PROMPT_OK"),
                              .no = L("UI_PROMPT_NO_THANKS")}))
    platform::pushNotifications().RegisterDevice();
}
}  // namespace PlayerView
