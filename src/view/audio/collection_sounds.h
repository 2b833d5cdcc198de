#pragma once
#include <vector>

#include "engine/scene/component.h"

namespace PlayerView {
// Plays the sounds for new levels of monsters and skills, purchases of perks and boosts, and claimed
// achievements.
class CollectionSounds : public Component {
  void enabled() override;
  void disabled() override { m_heard.clear(); }

  std::vector<Subscription> m_heard;
};
}  // namespace PlayerView
