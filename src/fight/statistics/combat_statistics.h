#pragma once
#include <vector>

#include "engine/fields/fields.h"

namespace GameLogic {
// Measures the damage and coins per second of the player's side. Nothing reads the averages yet.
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
    float Timer = 0;  // seconds until this datapoint expires; 0: it has expired and can be overwritten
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
