#pragma once
#include "engine/motion/animator.h"
#include "engine/motion/tween.h"
#include "engine/screens/image.h"
#include "engine/screens/text.h"

namespace PlayerView {
// How near the next jackpot is: ten lamps, and what waits at their end.
class GachaInfoPanel : public Component {
 public:
  static constexpr int PROGRESS_BAR_TICK_COUNT = 10;
  static constexpr float MIN_PROGRESSBAR_VALUE = 0.0975f;  // one lamp always shines
  static constexpr double PROGRESS_BAR_FILL_DURATION = 0.5;
  Ref<Text> m_jackpotInfoMainText, m_jackpotInfoDescriptionText;
  Ref<Image> m_progressBar;
  Ref<Animator> m_progressBarAnimator;
  FIELDS(m_jackpotInfoMainText, m_jackpotInfoDescriptionText, m_progressBar, m_progressBarAnimator)

  // After a jackpot, and after ten at once, it goes off first. `atOnce`: nobody has to see it move.
  void Initialise(bool goesOff, bool atOnce);
  void _ResetGachaBar();  // it has gone off
  void _ShowInformation();

 private:
  Routine<> lead(float end, bool goesOff);
  Routine<> fillTo(float end);

  float m_postBurstValue = MIN_PROGRESSBAR_VALUE;
  RoutineHandle m_moving;
  Tween m_fill;
  CALLS(_ResetGachaBar, _ShowInformation)
  COMPONENT(GachaInfoPanel)
};

// What the bar's graph is told: the state for so many lamps.
std::string_view lookOfJackpot(int lamps);
}  // namespace PlayerView
