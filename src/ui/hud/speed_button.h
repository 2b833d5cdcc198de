#pragma once
#include "engine/fields/fields.h"
#include "engine/scene/component.h"

namespace PlayerView {
// For developers: a button that doubles the speed of the game, and begins again after speed 8.
class SpeedButton : public Component {
 public:
  FIELDS()
  void _ChangeSpeed();
  CALLS(_ChangeSpeed)
  COMPONENT(SpeedButton)
};
}  // namespace PlayerView
