#pragma once
#include "engine/motion/runs_on.h"
#include "engine/scene/component.h"

// Calls `animation` in each frame with the progress from 0 to 1. Pass the calling component as `owner`.
//   start(AnimateTween(this, 0.25, [this](float p) { pip->setLocalScale(Vector3{1, 1, 1} * p); }));
Routine<> AnimateTween(Ref<Component> owner, double duration, std::function<void(float)> animation,
                       RunsOn = RunsOn::Usual);
