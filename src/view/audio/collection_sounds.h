#pragma once
#include <vector>

#include "engine/scene/component.h"

namespace PlayerView {
// Plays a sound when a monster gains a level or improves a skill, and when the player buys a squad perk or a
// boost, or claims an achievement. It does not matter which screen is open.
class CollectionSounds : public Component {
  void enabled() override;
  void disabled() override { m_heard.clear(); }

  std::vector<Subscription> m_heard;
};
}  // namespace PlayerView
