#include "view/events.h"

namespace PlayerView {
EventBus& viewEvents() {
  static EventBus events;
  return events;
}
}  // namespace PlayerView
