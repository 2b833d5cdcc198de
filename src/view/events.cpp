#include "view/events.h"

namespace PlayerView {
ViewEvents& viewEvents() {
  static ViewEvents events;
  return events;
}
}  // namespace PlayerView
