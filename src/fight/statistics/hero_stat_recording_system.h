#pragma once
#include <vector>

#include "engine/scene/component.h"
#include "fight/statistics/combat_statistics.h"
#include "player/profile/hero_stats.h"

namespace GameLogic {
struct DealtDamage;
struct Kill;

// Counts what the player does, in all and since the last prestige. Measures damage and coins per second.
class HeroStatRecordingSystem : public Component {
 public:
  GameLogic::RealtimeCombatStats RealtimeCombatStats{384, 30};

 private:
  void enabled() override;
  void disabled() override { m_counted.clear(); }
  void fixedStep() override;
  void update() override;

  // At each `event`, calls add(statistics, arguments of the event), for the counts of all time and those
  // since the last prestige.
  template <class E, class F>
  void updateStatsOn(E& event, F add);
  void onGameStateInitialized();
  void subscribeCombatStats();
  void subscribeProgressStats();
  void subscribeDamageAndCoinRates();

  std::vector<Subscription> m_counted;
  double m_seconds = 0;  // seconds of play not yet added to the records; less than 1
};
}  // namespace GameLogic
