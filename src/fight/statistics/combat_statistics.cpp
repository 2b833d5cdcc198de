#include "fight/statistics/combat_statistics.h"

#include <algorithm>

namespace GameLogic {
RealtimeCombatStats::RealtimeCombatStats(int maxCapacity, float windowWidthSeconds)
    : m_windowWidthSeconds(windowWidthSeconds), m_datapoints(size_t(std::max(1, maxCapacity))) {}

void RealtimeCombatStats::addDatapoint(double value, DatapointType type) {
  m_datapoints[m_nextFreeDatapoint] = {m_windowWidthSeconds, value, type};
  m_nextFreeDatapoint = getNextFreeOrOldestDatapoint();
}

size_t RealtimeCombatStats::getNextFreeOrOldestDatapoint() const {
  // All timers count down from the same value, so the lowest one belongs to a free datapoint or the oldest.
  return size_t(std::ranges::min_element(m_datapoints, {}, &Datapoint::Timer) - m_datapoints.begin());
}

void RealtimeCombatStats::tick(float dt) {
  for (auto& point : m_datapoints) point.Timer = std::max(point.Timer - dt, 0.f);
  m_totalTimeElapsed += dt;
}

void RealtimeCombatStats::reset() {
  for (auto& point : m_datapoints) point = {};
  m_totalTimeElapsed = 0;
}

float RealtimeCombatStats::getWindowWidthDivider() const {
  return m_totalTimeElapsed <= 0 ? m_windowWidthSeconds : std::min(m_totalTimeElapsed, m_windowWidthSeconds);
}

RealtimeCombatStats::Rates RealtimeCombatStats::getStats() const {
  double sums[5] = {};
  for (auto& point : m_datapoints) {
    if (point.Timer > 0) sums[size_t(point.Type)] += point.Value / getWindowWidthDivider();
  }
  using enum DatapointType;
  return {sums[size_t(DamageWeapon)], sums[size_t(DamageSkill)], sums[size_t(DamageSupport)],
          sums[size_t(Coins)]};
}
}  // namespace GameLogic
