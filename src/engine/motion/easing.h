#pragma once
#include "engine/fields/fields.h"

// Curves for movements from 0 to 1, for example with a slow start.
namespace Easing {
// Add new members only at the end: data can contain the numbers of members.
ENUM(Function, LINEAR, SMOOTHSTEP, IN_QUAD, OUT_QUAD, IN_CUBIC, OUT_CUBIC, IN_QUART, OUT_QUART, IN_QUINT,
     OUT_QUINT, SIN, INV_SIN, WEIGHTED_AVERAGE, OVERSHOOT, OUT_BACK, OUT_BOUNCE, IN_BACK, IN_OUT_BACK,
     OUT_ELASTIC, IN_EXPO, OUT_EXPO)

// Returns the value of a curve at this progress; 0 for an unknown function.
float Apply(float progress, Function);
// Applies SMOOTHSTEP `iterations` times, at most 5.
float Smoothstep(float progress, int iterations = 1);
}  // namespace Easing
