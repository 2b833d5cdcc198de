#pragma once
#include "engine/motion/runs_on.h"
#include "engine/scene/component.h"

// Calls `animation` in each frame, with a progress that rises from 0 to 1.
Routine<> AnimateTween(Ref<Component> owner, double duration, std::function<void(float)> animation,
                       RunsOn = RunsOn::Usual);
