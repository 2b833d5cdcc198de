#include "engine/picture/pace.h"

#include <algorithm>

namespace {
constexpr int framesPerSecond = 30, tooMany = 10;
constexpr float step = 0.125f, coarsest = 0.5f;
constexpr int longestPatience = 120;
}  // namespace

void Pace::count(bool drawn) {
  m_late += !drawn;
  if (++m_frames < framesPerSecond) return;
  if (m_late > tooMany) {
    // What was too fine once is not tried again soon, or the picture would flicker between two sizes.
    if (m_scale > coarsest) m_patience = std::min(m_patience * 2, longestPatience);
    m_scale = std::max(m_scale - step, coarsest);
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
