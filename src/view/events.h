#pragma once
#include "engine/fields/fields.h"
#include "engine/scene/event.h"

namespace PlayerView {
// Moments of an animation that others wait for.
ENUM(AnimationEventIdentifier, MonsterDeathFinished, MonsterEnterStarted, MonsterEnterLanded,
     MonsterEnterEnded, MonsterExitStarted, MonsterExitEnded, MonsterFootStep, MonsterDamageShake)

// News among the rooms that show the game.
struct ViewEvents {
  Event<AnimationEventIdentifier> AnimationEvent;
};
ViewEvents& viewEvents();
}  // namespace PlayerView
