#pragma once
#include "engine/motion/runs_on.h"
#include "engine/scene/component.h"

// Calls `animation` with the progress: at once with 0, then in each frame, and at the end with exactly 1.
// The routine ends early if its owner is destroyed.
//   start(AnimateTween(this, 0.25, [this](float p) { pip->setLocalScale(Vector3{1, 1, 1} * p); }));
Routine<> AnimateTween(Ref<Component> owner, double duration, std::function<void(float)> animation,
                       RunsOn = RunsOn::Usual);
