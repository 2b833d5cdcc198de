#pragma once
#include "engine/fields/fields.h"
#include "engine/scene/scene_object.h"

// The clock of an animation or a delay. `Usual`: real time on screens, because menus pause the game;
// elsewhere game time.
ENUM(RunsOn, GameTime, RealTime, Usual)

inline RunsOn gameOrRealTime(const SceneObject& object, RunsOn chosen) {
  if (chosen != RunsOn::Usual) return chosen;
  return object.rect ? RunsOn::RealTime : RunsOn::GameTime;
}

inline double deltaOf(const Clock& clock, RunsOn time) {
  return time == RunsOn::RealTime ? clock.unscaledDelta : clock.delta;
}
