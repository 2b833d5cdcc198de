#pragma once
#include "engine/fields/fields.h"
#include "engine/scene/clock.h"

// Which time moves something: the game's, which a pause all but stops, or the player's.
ENUM(RunsOn, GameTime, RealTime)

inline double deltaOf(const Clock& clock, RunsOn time) {
  return time == RunsOn::RealTime ? clock.unscaledDelta : clock.delta;
}
