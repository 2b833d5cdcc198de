#pragma once
#include <vector>

#include "engine/scene/component.h"
#include "logic/player/combat_statistics.h"
#include "logic/player/hero_stats.h"

namespace GameLogic {
struct DealtDamage;
struct Kill;

// Counts what the player does: for his whole life, and since the last prestige. What happens right now it
// measures, too.
class HeroStatRecordingSystem : public Component {
 public:
  GameLogic::RealtimeCombatStats RealtimeCombatStats{384, 30};

 private:
  void enabled() override;
  void disabled() override { m_counted.clear(); }
  void fixedStep() override;
  void update() override;

  // Whenever it happens, `add` is told of both records, and what the event tells.
  template <class E, class F>
  void count(E& event, F add);
  void onGameStateInitialized();
  void subscribeCombatStats();
  void subscribeGainStats();
  void subscribeRealtimeStats();

  std::vector<Subscription> m_counted;
  double m_seconds = 0;  // played, and not counted yet
};
}  // namespace GameLogic
