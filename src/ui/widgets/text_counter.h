#pragma once
#include "core/timing/manual_timer.h"
#include "engine/fields/fields.h"
#include "engine/motion/easing.h"
#include "engine/screens/text.h"

namespace PlayerView {
// A number that counts up to what it should be. Stands beside a Text.
class AnimatedTextCounter : public Component {
 public:
  Easing::Function DefaultEasing = Easing::Function::OUT_QUAD;
  float AnimationDuration = 0.13f;
  FreeText m_counterPrefix;
  FIELDS(DefaultEasing, AnimationDuration, m_counterPrefix)

  void queue(double amount);                       // counted together with all that comes in the same moment
  void set(double value, bool clearQueue = true);  // at once
  bool isAnimating() const { return m_waiting != 0 || !m_timer.Idle(); }
  double value() const { return m_currentValue; }
  double target() const;  // what it will show when it has counted everything

 private:
  void created() override { m_defaultColour = object().find<Text>()->colour; }
  void enabled() override { on(translation().changed, &AnimatedTextCounter::translate); }
  void update() override;
  void translate() { show(m_currentValue); }  // numbers have other marks in other languages
  void show(double);

  double m_currentValue = 0, m_waiting = 0, m_from = 0, m_to = 0;
  ManualTimer m_timer;
  std::optional<Colour> m_defaultColour;
  COMPONENT(AnimatedTextCounter)
};
}  // namespace PlayerView
