#include "ui/hud/speed_button.h"

#include <cmath>

#include "engine/scene/scene.h"
#include "engine/screens/smart_text.h"
#include "fight/phases/time_system.h"
#include "player/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(SpeedButton)

void SpeedButton::_ChangeSpeed() {
  const double now = clock().scale,
               next = now >= 1 && now < 8 ? std::exp2(std::floor(std::log2(now)) + 1) : 1;
  GameLogic::Binder::TimeSystem->speedCheat(next);
  object().findWithin<SmartText>()->text = std::to_string(int(next)) + ".0x";
}
}  // namespace PlayerView
