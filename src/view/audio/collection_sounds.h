#pragma once
#include <vector>

#include "engine/scene/component.h"

namespace PlayerView {
// Plays a sound, on whichever screen, when a monster has gained a level or improved a skill, and when the
// player has bought a squad perk or a boost, or claimed an achievement.
class CollectionSounds : public Component {
  void enabled() override;
  void disabled() override { m_heard.clear(); }

  std::vector<Subscription> m_heard;
};
}  // namespace PlayerView
