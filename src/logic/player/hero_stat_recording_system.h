#pragma once
#include <vector>

#include "engine/scene/component.h"
#include "logic/player/combat_statistics.h"
#include "logic/player/hero_stats.h"

namespace GameLogic {
struct DealtDamage;
struct Kill;

// Counts what the player does, in two records: one since he began to play, and one since the last prestige.
// It also measures damage and coins per second.
class HeroStatRecordingSystem : public Component {
 public:
  GameLogic::RealtimeCombatStats RealtimeCombatStats{384, 30};

 private:
  void enabled() override;
  void disabled() override { m_counted.clear(); }
  void fixedStep() override;
  void update() override;

  // Each time the event is raised, calls `add(stats, arguments of the event)` for CumulativeHeroStats and
  // NonCumulativeHeroStats.
  template <class E, class F>
  void updateStatsOn(E& event, F add);
  void onGameStateInitialized();
  void subscribeCombatStats();
  void subscribeGainStats();
  void subscribeRealtimeStats();

  std::vector<Subscription> m_counted;
  double m_seconds = 0;  // seconds of play not yet added to the records; less than 1
};
}  // namespace GameLogic
