#pragma once
#include <vector>

#include "engine/fields/fields.h"

namespace GameLogic {
// What the player's side does right now: damage and coins a second, over the last seconds of action. All room
// is taken at the beginning; when more happens than fits, the oldest is forgotten.
class RealtimeCombatStats {
 public:
  ENUM_MEMBER(DatapointType, UNDEFINED, DamageWeapon, DamageSkill, DamageSupport, Coins)
  struct Rates {
    double weaponDps = 0, skillsDps = 0, supportDps = 0, cps = 0;
  };

  RealtimeCombatStats(int maxCapacity, float windowWidthSeconds);
  void addDatapoint(double value, DatapointType);
  void tick(float dt);
  void reset();
  Rates getStats() const;

 private:
  struct Datapoint {
    float Timer = 0;  // seconds that are left of it; 0: free
    double Value = 0;
    DatapointType Type{};
  };
  size_t getNextFreeOrOldestDatapoint() const;
  float getWindowWidthDivider() const;

  const float m_windowWidthSeconds;
  std::vector<Datapoint> m_datapoints;
  size_t m_nextFreeDatapoint = 0;
  float m_totalTimeElapsed = 0;
};
}  // namespace GameLogic
