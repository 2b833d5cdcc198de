#pragma once
#include "engine/fields/fields.h"

// Curves for movements, such as one that starts slowly. Progress below 0 or above 1 is not clamped.
namespace Easing {
// Add new members only at the end: the test of these curves finds them by their numbers.
ENUM(Function, LINEAR, SMOOTHSTEP, IN_QUAD, OUT_QUAD, IN_CUBIC, OUT_CUBIC, IN_QUART, OUT_QUART, IN_QUINT,
     OUT_QUINT, SIN, INV_SIN, WEIGHTED_AVERAGE, OVERSHOOT, OUT_BACK, OUT_BOUNCE, IN_BACK, IN_OUT_BACK,
     OUT_ELASTIC, IN_EXPO, OUT_EXPO)

// Returns the value of a curve at this progress; 0 for an unknown function.
float Apply(float progress, Function);
// Returns the progress after SMOOTHSTEP was applied `iterations` times (1 to 5). Each time makes the start
// and end slower.
float Smoothstep(float progress, int iterations = 1);
}  // namespace Easing
