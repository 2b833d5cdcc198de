#include "engine/screens/gestures.h"

#include <algorithm>
#include <cmath>

#include "engine/device/screen.h"
#include "engine/screens/touch_input.h"

namespace {
constexpr float maxTapLength = 0.5f, minSwipeLength = 0.2f, minPanLength = 0.05f;  // in centimetres
constexpr double tapLasts = 0.4;  // the most seconds from press to release
constexpr float swipeSpeed = 3;   // the lowest speed of a swipe, in centimetres per second
}  // namespace

float pixelsPerCentimetre() { return (screen().dpi > 0 ? screen().dpi : 72) / 2.54f; }

void Gestures::press(Vector2 at, double time) {
  m_gesture = {at, at, {}, {}};
  m_since = time;
  m_farthest = 0;
  m_down = true;
  m_pans = m_swiped = false;
}

void Gestures::move(Vector2 at, double time) {
  if (!m_down) return;
  const Vector2 way = at - m_gesture.start;
  const float far = length(way) / pixelsPerCentimetre();
  m_farthest = std::max(m_farthest, far);
  m_gesture.moved = at - m_gesture.at;
  m_gesture.at = at;
  if (!m_swiped && far >= minSwipeLength && far >= swipeSpeed * static_cast<float>(time - m_since)) {
    m_swiped = true;
    m_gesture.direction = std::abs(way.x) > std::abs(way.y) ? Vector2{std::copysign(1.0f, way.x), 0}
                                                            : Vector2{0, std::copysign(1.0f, way.y)};
    m_to.swiped(m_gesture);
  }
  m_pans |= far >= minPanLength;
  if (m_pans) m_to.panned(m_gesture);
}

void Gestures::release(Vector2 at, double time) {
  if (!std::exchange(m_down, false)) return;
  m_gesture.moved = at - m_gesture.at;
  m_gesture.at = at;
  if (m_pans) m_to.panEnded(m_gesture);
  if (time - m_since <= tapLasts && m_farthest <= maxTapLength) m_to.tapped(m_gesture);
}
