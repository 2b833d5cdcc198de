#pragma once
#include <vector>

#include "engine/scene/component.h"

namespace PlayerView {
// Plays a sound when the player has improved a monster, bought a perk or boost, or claimed an achievement, on
// whichever screen.
class CollectionSounds : public Component {
  void enabled() override;
  void disabled() override { m_heard.clear(); }

  std::vector<Subscription> m_heard;
};
}  // namespace PlayerView
