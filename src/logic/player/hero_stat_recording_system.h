#pragma once
#include <vector>

#include "engine/scene/component.h"
#include "logic/player/hero_stats.h"

namespace GameLogic {
struct DealtDamage;
struct Kill;

// Counts what the player does: for his whole life, and since the last prestige.
class HeroStatRecordingSystem : public Component {
  void enabled() override;
  void disabled() override { m_counted.clear(); }
  void update() override;

  // Whenever it happens, `add` is told of both records, and what the event tells.
  template <class E, class F>
  void count(E& event, F add);
  void onGameStateInitialized();
  void countFights();
  void countGains();

  std::vector<Subscription> m_counted;
  double m_seconds = 0;  // played, and not counted yet
};
}  // namespace GameLogic
