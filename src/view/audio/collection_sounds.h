#pragma once
#include <vector>

#include "engine/scene/component.h"

namespace PlayerView {
// What the player hears when something of his has grown, whichever screen it was bought on.
class CollectionSounds : public Component {
  void enabled() override;
  void disabled() override { m_heard.clear(); }

  std::vector<Subscription> m_heard;
};
}  // namespace PlayerView
