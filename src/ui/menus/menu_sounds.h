#pragma once
#include "engine/scene/component.h"
#include "view/events.h"

namespace PlayerView {
// The fight grows soft behind an open menu.
class MenuSounds : public Component {
  void enabled() override;
  void onOpens(const MenuPlace&);
  void onChanged(const MenuPlace& /*left*/, const MenuPlace& entered) { onOpens(entered); }
};
}  // namespace PlayerView
