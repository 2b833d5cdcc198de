#pragma once
#include "core/timing/manual_timer.h"
#include "engine/fields/fields.h"
#include "engine/motion/easing.h"
#include "engine/screens/smart_text.h"

namespace PlayerView {
// Shows a number that can count up or down to a new value. Needs a SmartText on the same object.
class AnimatedTextCounter : public Component {
 public:
  Easing::Function DefaultEasing = Easing::Function::OUT_QUAD;
  float AnimationDuration = 0.13f;
  FreeText m_counterPrefix;
  FIELDS(DefaultEasing, AnimationDuration, m_counterPrefix)

  // Adds an amount to the number. Amounts that arrive while it counts are added together and counted next.
  void queue(double amount);
  // Shows this value at once. If `clearQueue` is false, amounts that still wait are added afterwards.
  void set(double value, bool clearQueue = true);
  bool isAnimating() const { return m_waiting != 0 || !m_timer.Idle(); }
  double value() const { return m_currentValue; }
  double target() const;  // the value that is reached when all queued amounts have been added

 private:
  void created() override { m_defaultColour = object().findHere<SmartText>()->colour; }
  void enabled() override { on(translation().changed, &AnimatedTextCounter::translate); }
  void update() override;
  void translate() { setShownNumber(m_currentValue); }  // writes the number in the format of the new language
  void setShownNumber(double value);

  double m_currentValue = 0, m_waiting = 0, m_from = 0, m_to = 0;
  ManualTimer m_timer;
  std::optional<Colour> m_defaultColour;
  COMPONENT(AnimatedTextCounter)
};
}  // namespace PlayerView
