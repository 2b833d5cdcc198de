#include "engine/motion/easing.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace Easing {
namespace {
constexpr float pi = std::numbers::pi_v<float>;
constexpr float back = 1.70158f;  // strength of IN_BACK and OUT_BACK: they overshoot by 10 %
constexpr float backBothWays = 2.5949094f;

// Returns the value of a curve at `v`: OUT_QUAD for the power 2, OUT_CUBIC for 3, and so on.
float outCurve(float v, int power) { return 1 - std::pow(1 - v, static_cast<float>(power)); }

float bounce(float v) {
  constexpr float k = 7.5625f;
  const auto arc = [v](float middle, float floor) { return k * (v - middle) * (v - middle) + floor; };
  if (v < 1 / 2.75f) return arc(0, 0);
  if (v < 2 / 2.75f) return arc(1.5f / 2.75f, 0.75f);
  if (v < 2.5f / 2.75f) return arc(2.25f / 2.75f, 0.9375f);
  return arc(2.625f / 2.75f, 0.984375f);
}

float elastic(float v) {
  constexpr float period = 0.3f;
  if (v == 0 || v == 1) return v;
  return std::exp2(-10 * v) * std::sin((v - period / 4) * 2 * pi / period) + 1;
}

float inOutBack(float v) {
  const float w = 2 * v, u = w - 2;
  if (w < 1) return 0.5f * w * w * ((backBothWays + 1) * w - backBothWays);
  return 0.5f * (u * u * ((backBothWays + 1) * u + backBothWays) + 2);
}
}  // namespace

float Smoothstep(float v, int iterations) {
  for (int i = std::clamp(iterations, 1, 5); i > 0; --i) v = v * v * (3 - 2 * v);
  return v;
}

float Apply(float v, Function function) {
  const float u = v - 1;
  switch (function) {
    case Function::LINEAR: return v;
    case Function::SMOOTHSTEP: return Smoothstep(v);
    case Function::IN_QUAD: return v * v;
    case Function::OUT_QUAD: return outCurve(v, 2);
    case Function::IN_CUBIC: return v * v * v;
    case Function::OUT_CUBIC: return outCurve(v, 3);
    case Function::IN_QUART: return v * v * v * v;
    case Function::OUT_QUART: return outCurve(v, 4);
    case Function::IN_QUINT: return v * v * v * v * v;
    case Function::OUT_QUINT: return outCurve(v, 5);
    case Function::SIN: return std::sin(v * pi / 2);
    case Function::INV_SIN: return 1 - std::sin(v * pi / 2);
    case Function::WEIGHTED_AVERAGE: return (v + 1) / 2;
    case Function::OVERSHOOT: return 2 * v * v - v * v * v;
    case Function::OUT_BACK: return u * u * ((back + 1) * u + back) + 1;
    case Function::OUT_BOUNCE: return bounce(v);
    case Function::IN_BACK: return v * v * ((back + 1) * v - back);
    case Function::IN_OUT_BACK: return inOutBack(v);
    case Function::OUT_ELASTIC: return elastic(v);
    case Function::IN_EXPO: return v == 0 ? 0 : std::exp2(10 * u);
    case Function::OUT_EXPO: return v == 1 ? 1 : 1 - std::exp2(-10 * v);
  }
  return 0;
}
}  // namespace Easing
