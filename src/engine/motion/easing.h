#pragma once
#include "engine/fields/fields.h"

// Curves that shape a progress from 0 to 1. Nothing is clamped: progress beyond either end follows the same
// formulas.
namespace Easing {
// Content and tables store the numbers.
ENUM(Function, LINEAR, SMOOTHSTEP, IN_QUAD, OUT_QUAD, IN_CUBIC, OUT_CUBIC, IN_QUART, OUT_QUART, IN_QUINT,
     OUT_QUINT, SIN, INV_SIN, WEIGHTED_AVERAGE, OVERSHOOT, OUT_BACK, OUT_BOUNCE, IN_BACK, IN_OUT_BACK,
     OUT_ELASTIC, IN_EXPO, OUT_EXPO)

float Apply(float progress, Function);                 // 0 for a number that no curve has
float Smoothstep(float progress, int iterations = 1);  // 1 to 5 times over
}  // namespace Easing
