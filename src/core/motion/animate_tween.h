#pragma once
#include "engine/motion/runs_on.h"
#include "engine/scene/component.h"

// Calls `animation` with the progress: with 0 at once, then each frame, and last with exactly 1. It is a
// routine of its owner and ends with him:
//   start(AnimateTween(this, 0.25, [this](float p) { pip->setLocalScale(Vector3{1, 1, 1} * lerp(3.f, 1.f,
//   p)); }));
// lerp(…, Easing::Smoothstep(p)) begins and ends softly.
Routine<> AnimateTween(Ref<Component> owner, double duration, std::function<void(float)> animation,
                       RunsOn = RunsOn::Usual);
