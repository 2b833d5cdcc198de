#pragma once
#include "engine/fields/fields.h"
#include "engine/scene/scene_object.h"

// Which time moves something: the game's, which a pause all but stops, or the player's. Usually his is that
// of screens, for behind a menu the game stands still, or nearly so; all else has the game's.
ENUM(RunsOn, GameTime, RealTime, Usual)

inline RunsOn timeOf(const SceneObject& object, RunsOn chosen) {
  if (chosen != RunsOn::Usual) return chosen;
  return object.rect ? RunsOn::RealTime : RunsOn::GameTime;
}

inline double deltaOf(const Clock& clock, RunsOn time) {
  return time == RunsOn::RealTime ? clock.unscaledDelta : clock.delta;
}
