#include "ui/widgets/text_counter.h"

#include <cmath>
#include <limits>

#include "core/numbers/double_utils.h"
#include "data/localisation/big_number_formatter.h"
#include "data/localisation/localisation_utility.h"

namespace PlayerView {
DEFINE_COMPONENT(AnimatedTextCounter)

void AnimatedTextCounter::queue(double amount) { m_waiting = DoubleUtils::clampToFinite(m_waiting + amount); }

void AnimatedTextCounter::set(double value, bool clearQueue) {
  if (clearQueue) m_waiting = 0;
  m_timer.end();
  setShownNumber(value);
}

double AnimatedTextCounter::target() const {
  return DoubleUtils::clampToFinite((m_timer.Idle() ? m_currentValue : m_to) + m_waiting);
}

void AnimatedTextCounter::update() {
  if (m_timer.Idle()) {
    if (m_waiting == 0) return;
    m_from = m_currentValue;
    m_to = DoubleUtils::clampToFinite(m_from + std::exchange(m_waiting, 0));
    m_timer.set(AnimationDuration);
  }
  m_timer.tick(static_cast<float>(clock().unscaledDelta));
  const double now = m_from + (m_to - m_from) * Easing::Apply(m_timer.normalizedProgress(), DefaultEasing);
  setShownNumber(m_timer.Idle() || !std::isfinite(now) ? m_to : now);
}

void AnimatedTextCounter::setShownNumber(double value) {
  constexpr double most = std::numeric_limits<double>::max();
  m_currentValue = std::clamp(value, 0.0, most);
  SmartText& label = *object().findHere<SmartText>();
  const bool isFull = m_currentValue == most;
  label.colour = isFull ? Colour{1, 0, 0} : m_defaultColour;
  label.text =
      isFull ? data::L("UI_MESSAGE_MAX")
             : m_counterPrefix + BigNumberFormatter::NumberToString(std::nearbyint(m_currentValue), 0, true);
}
}  // namespace PlayerView
