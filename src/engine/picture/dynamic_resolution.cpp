#include "engine/picture/dynamic_resolution.h"

#include <algorithm>
#include <cmath>

namespace {
constexpr int framesPerSecond = 30, tooMany = 10, few = 5;
constexpr float step = 0.125f;
constexpr int longestPatience = 120;
}  // namespace

void DynamicResolution::adaptToFrame(bool drawn) {
  m_late += !drawn;
  if (++m_frames < framesPerSecond) return;
  if (m_isNew) {
    m_isNew = m_late > few;
    if (!m_isNew) m_scale = 1;
  } else if (m_late > tooMany) {
    // Wait longer before trying a higher resolution again: otherwise it would change all the time.
    if (m_scale > coarsest) m_patience = std::min(m_patience * 4, longestPatience);
    // The share of the frames that were drawn in time. The graphics card can draw about this share of the
    // pixels.
    const float fits = 1 - float(m_late) / framesPerSecond;
    m_scale = std::max(std::floor(m_scale * std::sqrt(fits) / step) * step, coarsest);
    m_smooth = false;
    m_calm = 0;
  } else if (m_late > 0) {
    m_calm = 0;
  } else if (++m_calm >= m_patience) {
    m_smooth = m_scale == 1;
    m_scale = std::min(m_scale + step, 1.0f);
    m_calm = 0;
  }
  m_frames = m_late = 0;
}
